/** What a person asked for cannot be done, and why: the message says it in words for him. App and server throw it. */
export class Recusa extends Error {}
