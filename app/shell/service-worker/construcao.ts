/** What the build writes into the worker. */
declare const CONSTRUCAO: {
  /** Changes with every file that it names. */
  versao: string;
  /** Everything that the first screen needs. */
  primeiraTela: string[];
  /** Every file that a screen may load later. */
  telas: string[];
};

export const { versao, primeiraTela, telas } = CONSTRUCAO;
