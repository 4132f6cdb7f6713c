import { diaEm } from '../../../app/core/time/fuso';
import type { Memory } from '../../business/frame/memory';
import type { Clock } from '../../clock';
import type { Database } from '../../database/database';
import { chaveDeAcesso } from './chave-de-acesso';

/** What becomes of the next receipt. */
export const Desfecho = {
  autorizada: 'autorizada',
  recusada: 'recusada',
  /** The tax authority takes its time, and then authorizes it. */
  demorada: 'demorada',
  /** The tax authority cannot be reached. The receipt is good, and has to be reported later. */
  contingencia: 'contingencia',
  /** It is authorized, but nobody hears of it. */
  semResposta: 'semResposta',
  /** It never arrives. */
  perdida: 'perdida',
} as const;
export type Desfecho = (typeof Desfecho)[keyof typeof Desfecho];

/** What the business declares. Amounts are in reais. */
export interface Declaracao {
  modelo: 'NFC-e' | 'NF-e';
  teste: boolean;
  emitente: { razaoSocial: string; cnpj: string; uf: string };
  destinatario: { nome: string; documento: string; endereco: string } | null;
  itens: { nome: string; quantidade: number; unidade: string; valor: number; ncm: string; cfop: string }[];
  entrega: number;
  desconto: number;
  total: number;
  pagamento: string;
}

/** A receipt as the provider keeps it. */
export interface NotaNoProvedor {
  id: string;
  /** Address of the printable receipt, which nobody can guess. */
  danfe: string;
  local: string;
  referencia: string;
  situacao: 'processando' | 'autorizada' | 'recusada' | 'cancelada';
  /** Why it was refused, or cancelled. */
  motivo: string;
  contingencia: boolean;
  /** The tax authority has heard of it. */
  efetiva: boolean;
  hora: string;
  cancelamento?: string;
  serie: number;
  numero: number;
  chave: string;
  declaracao: Declaracao;
}

const PROXIMO = 'provedor-fiscal/proximo';
const DEMORA_MS = 10_000;
const LEMBRADAS = 500;
const PAGINA = 200;
const MOTIVO = 'Rejeição: Informado NCM inexistente';
const SOMA_ERRADA = 'Rejeição: Total da NF difere do somatório dos valores que compõem o valor total da NF';

/**
 * Stands for the company that passes receipts on to the tax authority. Its page shows them, and lets a tester decide.
 * Under one reference it issues one receipt, however often it is asked.
 */
export class ProvedorFiscal {
  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
    private readonly memory: Memory,
    private readonly publicUrl: string,
  ) {
    database.connection.exec(`
      CREATE TABLE IF NOT EXISTS fiscal_receipts(
        number INTEGER PRIMARY KEY, id TEXT NOT NULL UNIQUE, business TEXT NOT NULL, reference TEXT NOT NULL,
        time TEXT NOT NULL, data TEXT NOT NULL, UNIQUE(business, reference));
      CREATE INDEX IF NOT EXISTS fiscal_receipts_by_time ON fiscal_receipts(business, time)`);
  }

  /** What a tester has decided for the next receipt. */
  get proximo(): Desfecho {
    return this.memory.get(PROXIMO) ?? Desfecho.autorizada;
  }

  set proximo(desfecho: Desfecho) {
    this.memory.set(PROXIMO, desfecho);
  }

  /** Undefined when the answer is lost. */
  emitir(local: string, referencia: string, declaracao: Declaracao): NotaNoProvedor | undefined {
    const existente = this.consultar(local, referencia);
    if (existente && existente.situacao !== 'recusada') return existente;
    const desfecho = this.proximo;
    this.proximo = Desfecho.autorizada;
    if (desfecho === Desfecho.perdida) return undefined;

    const hora = this.clock.now();
    const contingencia = desfecho === Desfecho.contingencia;
    const recusa = somaCerta(declaracao) ? (desfecho === Desfecho.recusada ? MOTIVO : '') : SOMA_ERRADA;
    const numero = recusa ? 0 : this.proximoNumero(local);
    const { emitente, modelo } = declaracao;
    const identidade = { ...emitente, serie: 1, numero, contingencia, modelo: modelo === 'NF-e' ? 55 : 65 } as const;
    const id = existente?.id ?? crypto.randomUUID();
    const nota: NotaNoProvedor = {
      id,
      danfe: `${this.publicUrl}/fiscal/danfe/${id}.pdf`,
      local,
      referencia,
      situacao: recusa ? 'recusada' : desfecho === Desfecho.demorada ? 'processando' : 'autorizada',
      motivo: recusa,
      contingencia,
      efetiva: !contingencia,
      hora: hora.toISOString(),
      serie: 1,
      numero,
      chave: recusa ? '' : chaveDeAcesso({ ...identidade, dia: diaEm(hora) }),
      declaracao,
    };
    this.gravar(nota);
    return desfecho === Desfecho.semResposta ? undefined : nota;
  }

  consultar(local: string, referencia: string): NotaNoProvedor | undefined {
    const nota = this.ler('business = ? AND reference = ?', local, referencia);
    const respondeu = nota && this.clock.now().getTime() >= Date.parse(nota.hora) + DEMORA_MS;
    return nota?.situacao === 'processando' && respondeu ? this.mudar(nota, { situacao: 'autorizada' }) : nota;
  }

  cancelar(local: string, referencia: string, motivo: string): NotaNoProvedor | undefined {
    const nota = this.consultar(local, referencia);
    if (nota?.situacao !== 'autorizada') return nota;
    return this.mudar(nota, { situacao: 'cancelada', motivo, cancelamento: this.clock.now().toISOString() });
  }

  /** Reports a receipt that was issued while the tax authority could not be reached. */
  efetivar(local: string, referencia: string): NotaNoProvedor | undefined {
    const nota = this.consultar(local, referencia);
    return nota && this.mudar(nota, { efetiva: true });
  }

  buscarPorId(id: string): NotaNoProvedor | undefined {
    return this.ler('id = ?', id);
  }

  /** The newest first. */
  notas(): NotaNoProvedor[] {
    return this.listar('SELECT data FROM fiscal_receipts ORDER BY number DESC LIMIT ?', LEMBRADAS);
  }

  /** What a business has issued from one moment until before another, in parts that hold nobody up. */
  *doPeriodo(local: string, inicio: Date, fim: Date): Generator<NotaNoProvedor[]> {
    const sql = 'SELECT data FROM fiscal_receipts WHERE business = ? AND time >= ? AND time < ? ORDER BY time, number';
    for (let lidas = 0; ; lidas += PAGINA) {
      const limites = [local, inicio.toISOString(), fim.toISOString(), PAGINA, lidas];
      const pagina = this.listar(`${sql} LIMIT ? OFFSET ?`, ...limites);
      if (!pagina.length) return;
      yield pagina.filter(({ situacao }) => situacao === 'autorizada' || situacao === 'cancelada');
    }
  }

  private mudar(nota: NotaNoProvedor, mudanca: Partial<NotaNoProvedor>): NotaNoProvedor {
    const mudada = { ...nota, ...mudanca };
    this.gravar(mudada);
    return mudada;
  }

  private gravar(nota: NotaNoProvedor): void {
    const sql = `INSERT INTO fiscal_receipts(id, business, reference, time, data) VALUES(?, ?, ?, ?, ?)
      ON CONFLICT(id) DO UPDATE SET time = excluded.time, data = excluded.data`;
    this.database.run(sql, nota.id, nota.local, nota.referencia, nota.hora, JSON.stringify(nota));
  }

  private ler(condicao: string, ...valores: string[]): NotaNoProvedor | undefined {
    return this.listar(`SELECT data FROM fiscal_receipts WHERE ${condicao}`, ...valores)[0];
  }

  private listar(sql: string, ...valores: (string | number)[]): NotaNoProvedor[] {
    return this.database.all<{ data: string }>(sql, ...valores).map(({ data }) => JSON.parse(data) as NotaNoProvedor);
  }

  private proximoNumero(local: string): number {
    const chave = `provedor-fiscal/numero/${local}`;
    const numero = (this.memory.get<number>(chave) ?? 0) + 1;
    this.memory.set(chave, numero);
    return numero;
  }
}

/** The tax authority takes no receipt that does not add up. */
function somaCerta({ itens, entrega, desconto, total }: Declaracao): boolean {
  const centavos = (valor: number) => Math.round(valor * 100);
  const linhas = itens.reduce((soma, { valor }) => soma + centavos(valor), 0);
  return linhas + centavos(entrega) - centavos(desconto) === centavos(total);
}
