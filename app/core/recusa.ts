/** What a person asked for cannot be done, and why: the message says it in words for him. App and server throw it. */
export class Recusa extends Error {
  constructor(
    mensagem: string,
    /** Names the matter better than the action that failed. */
    readonly titulo?: string,
  ) {
    super(mensagem);
  }
}
