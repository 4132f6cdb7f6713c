import { diaDaSemana, somarDias } from '../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../app/core/time/fuso';
import type { Data } from '../business/frame/plain-values';
import { addManager } from './people';
import { TestPlatform } from './test-platform';

const PRATO = { id: 'prato', nome: 'Prato', preco: '10,00', on: true, fidelidade: { acumular: true, trocar: true } };

/** A platform with one business, "centro", which Ana manages, and which sells one dish. */
export async function startKitchen(local: Data = {}): Promise<TestPlatform> {
  const server = await TestPlatform.start();
  server.platform.documents.set('locais/centro', { id: 'centro', config: { permiteAcrescimoJuros: true }, ...local });
  addManager(server, 'centro', 'ana');
  openKitchen(server, 'centro');
  return server;
}

/** Opens a business that sells one dish, for 10 reais. */
export function openKitchen({ platform: { clock, documents } }: TestPlatform, local: string): void {
  const turno = { id: 'turno', status: 'Aberto', inicio: clock.now(), termino: null };
  documents.set(`locais/${local}/horarios_caixa/turno`, turno);
  documents.set(`locais/${local}/produtos/prato`, PRATO);
}

/** Sells the products of these lines, with what was chosen of them, at their prices. */
export function sellLines({ platform: { documents } }: TestPlatform, local: string, ...lines: Data[]): void {
  for (const { produto, opcoes, peso } of lines as {
    produto: Data & { id: string };
    opcoes: Data[];
    peso?: number;
  }[]) {
    const groups = [...Map.groupBy(opcoes, ({ id }) => id)].map(([id, [group, ...others]]) => {
      const items = [group!, ...others].flatMap(({ item, itens }) => itens ?? item) as Data[];
      return {
        ...group,
        id,
        nome: id,
        permiteRepetirItem: true,
        itens: items.map((item) => ({ ...item, qnt: undefined, on: true })),
      };
    });
    const path = `locais/${local}/produtos/${produto.id}`;
    const sold = { on: true, aceitaOpcoes: groups.length > 0, opcoes: groups, medida: peso ? 'Kilograma' : 'Unidade' };
    documents.set(path, { ...sold, ...documents.get(path), ...produto, preco: String(produto['preco']) });
  }
}

/** Lets so many people order for tomorrow at noon, and answers that slot. */
export function openTomorrow({ platform: { clock, documents } }: TestPlatform, local: string, places = 9): Data {
  documents.update(`locais/${local}`, { agendarCaixaFechado: true });
  const amanha = somarDias(diaEm(clock.now()), 1);
  const maximo = { entregar: places, retirar: places };
  const vaga = { id: 'v', inicio: '12:00', termino: '13:00', agendamento: true, maximo };
  const horario = { aberto: true, inicio: '11:00', termino: '14:00', agendamento: true, vendas: [vaga] };
  const horariosDia = [{ ...horario, agendaOutroCaixa: true, qtDiasAgendarPedido: 2 }];
  const dia = { numeroDaSemana: diaDaSemana(amanha), aberto: true, horariosDia };
  documents.set(`locais/${local}/dias_funcionamento/amanha`, dia);
  return { inicio: momentoDe(amanha, '12:00'), termino: momentoDe(amanha, '13:00') };
}

/** Has the acquirer wait for the PIX of an order. */
export function askForPix({ platform: { clock, documents } }: TestPlatform, local: string, pedido: string): void {
  const valor = documents.get(`locais/${local}/pedidos/${pedido}`)!['valor_total'];
  const aberto = { pedido, valor, status: 'PENDENTE', cobranca: `pix-${pedido}`, dataPagamento: clock.now() };
  documents.set(`locais/${local}/pagamentos/pix-${pedido}`, aberto);
}

/** A line with so many units of the dish. */
export function lineOf(units: number, others: Data = {}): Data {
  const produto = { ...PRATO, preco: 10 };
  return { id: 'l1', produto, qnt: units, valor: units * 10, opcoes: [], ps: [], observacoes: null, ...others };
}

/** Stores an order of three dishes that the business has taken on, and answers its path. */
export function storeOrder({ platform: { documents } }: TestPlatform, others: Data = {}): string {
  const path = `locais/centro/pedidos/${documents.newId()}`;
  documents.set(path, orderOf('rui', 30, { status: 'Confirmado', ...others }));
  return path;
}

/** What the app of a customer writes when he orders the dish for so many reais, to fetch it himself. */
export function orderOf(uid: string, reais: number, others: Data = {}): Data {
  return {
    status: 'Em cadastro',
    tipo: 'Levar',
    cliente: { uid, nome: uid },
    cliente_solicitou: true,
    produtos: [lineOf(reais / 10)],
    valor_entrega: 0,
    valor_total: reais,
    ...others,
  };
}
