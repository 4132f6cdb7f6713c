import { centavos } from '../../../app/core/dinheiro';
import type { NomeAdquirente } from '../../../app/orders/record/pedido';
import type { Clock } from '../../clock';
import type { Database } from '../../database/database';

/** What becomes of the next card payment. */
export const Desfecho = {
  aceito: 'aceito',
  recusado: 'recusado',
  /** The acquirer does not work, and says so. */
  falha: 'falha',
  /** The card is charged, but nobody hears of it. */
  semResposta: 'semResposta',
  /** It is charged later. */
  demorado: 'demorado',
} as const;
export type Desfecho = (typeof Desfecho)[keyof typeof Desfecho];

/** How much the acquirer says. */
export const Conduta = {
  avisa: 'avisa',
  /** Whoever wants to know whether a PIX was paid has to ask. */
  calada: 'calada',
  foraDoAr: 'foraDoAr',
} as const;
export type Conduta = (typeof Conduta)[keyof typeof Conduta];

/** Nobody has answered. */
export class ForaDoAr extends Error {}

/** A card as the stand-in keeps it: enough to recognise it, never its number or its security code. */
export interface CartaoGuardado {
  id: string;
  /** Whose it is, by the name that the acquirer gave him. */
  pagador: string;
  bandeira: string;
  mascara: string;
  /** A test card that is always refused. */
  recusado: boolean;
}

export interface Cobranca {
  /** The name that whoever asks for it has given it. However often he asks, it is one charge. */
  id: string;
  local: string;
  /** What it is for, in words for people. */
  descricao: string;
  valor: number;
  situacao: 'pendente' | 'paga' | 'recusada' | 'estornada' | 'cancelada';
  /** What has gone back of a charge that the business has kept in part. */
  devolvido?: number;
  /** The card it went to; a PIX has none. */
  cartao?: string;
  hora: string;
}

type Encomenda = Pick<Cobranca, 'id' | 'local' | 'descricao' | 'valor'>;

/** What a business has received from the company: a public half, and one that only the two of them know. */
export type Credenciais = Partial<Record<'clientId' | 'clientSecret', string | null>>;

/** The one account that each of the companies has given out. */
export const CREDENCIAIS = {
  Cielo: { clientId: 'merchant-id-de-teste', clientSecret: 'merchant-key-de-teste' },
  MercadoPago: { clientId: 'chave-publica-de-teste', clientSecret: 'token-de-acesso-de-teste' },
  'Pagar.me': { clientId: 'chave-publica-de-teste', clientSecret: 'chave-privada-de-teste' },
} satisfies Record<NomeAdquirente, Credenciais>;

const CARTAO_RECUSADO = /0002$/;
const LEMBRADAS = 500;
const DEMORA_MS = 60_000;

/**
 * Stands for the companies that take card payments and PIX. Nothing is really charged; its page shows what would have
 * been, and lets a tester decide.
 */
export class Adquirente {
  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
  ) {
    database.connection.exec(`
      CREATE TABLE IF NOT EXISTS acquirer(
        number INTEGER PRIMARY KEY, id TEXT NOT NULL UNIQUE, kind TEXT NOT NULL, data TEXT NOT NULL)`);
  }

  /** What a tester has decided for the next card payment. */
  get proximo(): Desfecho {
    return this.ler<{ desfecho: Desfecho }>('proximo')?.desfecho ?? Desfecho.aceito;
  }

  set proximo(desfecho: Desfecho) {
    const ajuste = { id: 'proximo', desfecho };
    this.gravar('ajuste', ajuste);
  }

  get conduta(): Conduta {
    return this.ler<{ conduta: Conduta }>('conduta')?.conduta ?? Conduta.avisa;
  }

  set conduta(conduta: Conduta) {
    const ajuste = { id: 'conduta', conduta };
    this.gravar('ajuste', ajuste);
  }

  /** Whether the business has an account with that company. */
  conhece(nome: NomeAdquirente, { clientId, clientSecret }: Credenciais): boolean {
    const conta = CREDENCIAIS[nome];
    return conta.clientId === clientId && conta.clientSecret === clientSecret;
  }

  guardarCartao(pagador: string, numero: string, bandeira: string): CartaoGuardado {
    const mascara = `**** ${numero.slice(-4)}`;
    const cartao = { id: novoId(), pagador, bandeira, mascara, recusado: CARTAO_RECUSADO.test(numero) };
    this.gravar('cartao', cartao);
    return cartao;
  }

  buscarCartao(id: string): CartaoGuardado | undefined {
    return this.ler(id);
  }

  esquecerCartao(id: string): void {
    this.database.run("DELETE FROM acquirer WHERE id = ? AND kind = 'cartao'", id);
  }

  /** Undefined when the answer is lost. */
  cobrarCartao(cartao: string, pedido: Encomenda): Cobranca | undefined {
    const existente = this.consultar(pedido.id);
    if (existente) return existente;
    const desfecho = this.proximo;
    this.proximo = Desfecho.aceito;
    if (desfecho === Desfecho.falha) throw new ForaDoAr();
    const guardado = this.buscarCartao(cartao);
    const recusada = !guardado || guardado.recusado || desfecho === Desfecho.recusado;
    const situacao = recusada ? 'recusada' : desfecho === Desfecho.demorado ? 'pendente' : 'paga';
    const cobranca = this.registrar({ ...pedido, cartao, situacao });
    return desfecho === Desfecho.semResposta ? undefined : cobranca;
  }

  criarPix(pedido: Encomenda): Cobranca {
    return this.consultar(pedido.id) ?? this.registrar({ ...pedido, situacao: 'pendente' });
  }

  /** Undefined when it has never heard of the charge. */
  consultar(id: string): Cobranca | undefined {
    if (this.conduta === Conduta.foraDoAr) throw new ForaDoAr();
    const cobranca = this.buscarCobranca(id);
    const demorou = cobranca?.cartao && this.clock.now().getTime() >= Date.parse(cobranca.hora) + DEMORA_MS;
    return (demorou && this.mudar(id, 'pendente', 'paga')) || cobranca;
  }

  /** As it is shown to a tester, who sees it also while nobody gets an answer. */
  buscarCobranca(id: string): Cobranca | undefined {
    return this.ler(id);
  }

  pagarPix(id: string): Cobranca | undefined {
    return this.mudar(id, 'pendente', 'paga');
  }

  /** Gives back all but what is to stay, in reais. However often it is asked for, that is what stays. */
  estornar(id: string, fica = 0): void {
    const cobranca = this.consultar(id);
    if (!fica) this.mudar(id, 'paga', 'estornada');
    else if (cobranca?.situacao === 'paga') {
      const antes = cobranca.devolvido ?? 0;
      const devolvido = Math.max((centavos(cobranca.valor) - centavos(fica)) / 100, antes);
      const mudada: Cobranca = { ...cobranca, devolvido };
      this.gravar('cobranca', mudada);
    }
  }

  /** Nobody can pay it any more. Answers what has become of it, which may be that somebody has paid. */
  cancelar(id: string): Cobranca | undefined {
    return this.consultar(id) && (this.mudar(id, 'pendente', 'cancelada') ?? this.buscarCobranca(id));
  }

  /** The newest first. */
  cobrancas(): Cobranca[] {
    return this.listar('cobranca');
  }

  cartoes(): CartaoGuardado[] {
    return this.listar('cartao');
  }

  private registrar(dados: Omit<Cobranca, 'hora'>): Cobranca {
    const cobranca = { ...dados, hora: this.clock.now().toISOString() };
    this.gravar('cobranca', cobranca);
    return cobranca;
  }

  private mudar(id: string, de: Cobranca['situacao'], para: Cobranca['situacao']): Cobranca | undefined {
    const cobranca = this.buscarCobranca(id);
    if (cobranca?.situacao !== de) return undefined;
    const mudada = { ...cobranca, situacao: para };
    this.gravar('cobranca', mudada);
    return mudada;
  }

  private ler<Registro>(id: string): Registro | undefined {
    const row = this.database.get<{ data: string }>('SELECT data FROM acquirer WHERE id = ?', id);
    return row && (JSON.parse(row.data) as Registro);
  }

  private gravar(kind: string, registro: { id: string }): void {
    const sql =
      'INSERT INTO acquirer(id, kind, data) VALUES(?, ?, ?) ON CONFLICT(id) DO UPDATE SET data = excluded.data';
    this.database.run(sql, registro.id, kind, JSON.stringify(registro));
  }

  private listar<Registro>(kind: string): Registro[] {
    const sql = 'SELECT data FROM acquirer WHERE kind = ? ORDER BY number DESC LIMIT ?';
    return this.database.all<{ data: string }>(sql, kind, LEMBRADAS).map(({ data }) => JSON.parse(data) as Registro);
  }
}

/** Of letters and digits only: some ids become parts of an address. */
function novoId(): string {
  return crypto.randomUUID().replaceAll('-', '').slice(0, 20);
}
