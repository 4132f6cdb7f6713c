import type { Timestamp } from 'firebase/firestore';
import { agrupar } from '../../../../core/agrupar';
import { dinheiro } from '../../../../core/dinheiro';
import { quantos } from '../../../../core/quantos';
import type { NotaFiscal } from '../../../../fiscal/nota-fiscal';
import type { Impressora } from '../../../../printing/impressao';
import {
  SEM_VENDA,
  StatusPedido,
  type CorrecaoDoPedido,
  type ImpressaoDoPedido,
  type Pedido,
  type RetiradaDoPedido,
} from '../../../record/pedido';

const ESTADOS: Record<string, string> = {
  erro_autorizacao: 'erro ao emitir',
  autorizado: 'emitida',
  cancelado: 'cancelada',
};

export function getStatusNfce({ status }: NotaFiscal): string {
  return status ? (ESTADOS[status] ?? status) : 'pendente';
}

/** "vai ganhar 3 pontos". An order that was called off earns none. */
export function pontosDoPedido({ status, pontos }: Pedido): string | undefined {
  if (!pontos || pontos < 0 || SEM_VENDA.includes(status)) return undefined;
  return `${status === StatusPedido.finalizado ? 'ganhou' : 'vai ganhar'} ${quantos(pontos, 'ponto')}`;
}

/** "vai acumular 2 produtos", "iria resgatar 1 produto" */
export function produtosDoPedido({ status }: Pedido, quantidade: number, verbo: 'acumul' | 'resgat'): string {
  const futuro = `${SEM_VENDA.includes(status) ? 'iria' : 'vai'} ${verbo}ar`;
  return `${status === StatusPedido.finalizado ? `${verbo}ou` : futuro} ${quantos(quantidade, 'produto')}`;
}

interface Nota {
  texto: string;
  data: Timestamp;
}

/** What was done to an order, one after the other. What somebody has changed at once is one note. */
export function notasDoPedido(
  { retiradas = [], correcoes = [], impressoes = [] }: Pick<Pedido, 'retiradas' | 'correcoes' | 'impressoes'>,
  impressoras: Pick<Impressora, 'id' | 'nome'>[] = [],
): Nota[] {
  const mudancas = [
    ...retiradas.map((retirada) => ({ ...retirada, fez: textoDaRetirada(retirada) })),
    ...correcoes.map((correcao) => ({ ...correcao, fez: textoDaCorrecao(correcao) })),
  ];
  const juntas = agrupar(mudancas, ({ nome, data }) => `${data.toMillis()} ${nome}`).values();
  const notas = [
    ...[...juntas].map((feitas) => {
      const { nome, data } = feitas[0]!;
      return { texto: `${nome} ${feitas.map(({ fez }) => fez).join('; ')}`, data };
    }),
    ...impressoes.map((papel) => ({ texto: textoDaImpressao(papel, impressoras), data: papel.data })),
  ];
  return notas.sort((uma, outra) => uma.data.toMillis() - outra.data.toMillis());
}

/**
 * "tirou R$ 76,00 do pedido". Its total is left out: with what was added at the same time, the bill may have gone up. What had
 * been called off before had no price any more.
 */
function textoDaRetirada({ de, para, vezes }: RetiradaDoPedido): string {
  const valor = dinheiro(Math.abs(para - de));
  const oQue = para < de ? `tirou ${valor} do pedido` : `acrescentou ${valor} ao pedido`;
  return `${para === de ? 'tirou parte do pedido' : oQue}${textoDasVezes(vezes)}`;
}

const CORRIGIDOS: Record<Exclude<CorrecaoDoPedido['oQue'], 'status'>, string> = {
  tipo: 'o tipo do pedido',
  mesa: 'a mesa',
  servico: 'a taxa de serviço',
  cliente: 'o cliente',
  endereco: 'o endereço',
  entregador: 'o entregador',
  pagamento: 'o pagamento',
  observacao: 'a observação',
};

/** "mudou o endereço, que era Rua das Flores, 45 - Centro", or "informou o cliente" where there was none. */
function textoDaCorrecao({ oQue, era, vezes }: CorrecaoDoPedido): string {
  // Only that of an order that was called off stands here. A new one is refused.
  if (oQue === 'status') {
    const fez = era === StatusPedido.novo ? 'rejeitou' : 'cancelou';
    return `${fez} o pedido, que estava como "${era}"${textoDasVezes(vezes)}`;
  }
  if (!era) return `informou ${CORRIGIDOS[oQue]}${textoDasVezes(vezes)}`;
  return `mudou ${CORRIGIDOS[oQue]}, que era ${era}${textoDasVezes(vezes)}`;
}

/**
 * "Impresso por Ana, mesa 5, R$ 33,00 (Caixa)": what its guests have paid by that bill. What is added at a table has tickets of
 * its own: "Impressão de produtos novos por Ana, mesa 5, R$ 33,00 (Cozinha, Bar)". Each saving of a table asks for one, and only
 * the printing program knows whether there are any.
 */
function textoDaImpressao(
  { nome, mesa, total, soNovos, impressoras, vezes }: ImpressaoDoPedido,
  existentes: Pick<Impressora, 'id' | 'nome'>[],
): string {
  const oQue = soNovos ? 'Impressão de produtos novos' : 'Impresso';
  const partes = [`${oQue}${nome && ` por ${nome}`}`, mesa && `mesa ${mesa}`, dinheiro(total)];
  const onde = impressoras.flatMap((id) => existentes.find((impressora) => impressora.id === id)?.nome ?? []);
  return partes.filter(Boolean).join(', ') + (onde.length ? ` (${onde.join(', ')})` : '') + textoDasVezes(vezes);
}

function textoDasVezes(vezes: number | undefined): string {
  return vezes ? ` (${vezes} vezes)` : '';
}
