import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { encerrado } from '../../../app/orders/movimentos';
import { lerPedido } from '../../../app/orders/record/ler-pedido';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { ADQUIRENTE_DO_CARTAO, type Cartao } from '../../../app/payment/cartao';
import { ForaDoAr } from '../../outside/acquirer/adquirente';
import { exigirEstoque } from '../../stock/limite-de-venda';
import { addressOf } from '../../web/caller';
import type { Business } from '../business';
import { MontarPedido } from '../checkout/montar-pedido';
import { VersoesRecentes } from '../checkout/versoes-recentes';
import { limitRequests, readBody, Refusal } from '../frame/api';
import type { Stored } from '../frame/plain-values';
import { Lugares } from '../hours/lugares';
import { LOTADO } from '../hours/reservas';
import { ultimoTurno } from '../hours/turno';
import { antesDaLoja } from '../orders/com-a-loja';
import { recusarDeOutroDia } from '../orders/de-outro-dia';
import { vale } from '../orders/vale';
import { aCobrar } from './a-cobrar';
import { caminhoDoCartao } from './cartoes';
import { Cobrancas, type FormaOnline, type PagamentoGuardado } from './cobrancas';
import { codigoPix } from './codigo-pix';
import { Pagadores } from './pagadores';

interface PedidoDoCliente extends Pedido {
  id: string;
}

/** Within a quarter of an hour. Whoever has more refused is trying out cards that are not his. */
const RECUSAS_POR_PESSOA = 10;
const RECUSAS_POR_APARELHO = 50;
/** Also what goes back has cost the business its fees. */
const COBRANCAS_POR_PESSOA = 30;
const RECUSADO = 'O cartão foi recusado.';
const PAGO = { pago: true, mensagem: '' };

/**
 * Charges an order. How much, and to which card, the stored order says and not the request. However often it is asked
 * for, such as after a lost answer, an order is charged once.
 */
export function pagar(business: Business): void {
  const { api, adquirente, attempts, clock, documents, duties } = business;
  const pagadores = new Pagadores(business);
  const cobrancas = new Cobrancas(business);
  const versoes = new VersoesRecentes(business);
  const lugares = new Lugares(business);

  api.post('/pagamento-online/pagar', async (c) => {
    const corpo = await readBody(c, { localId: 'id', pedidoId: 'id', metodoPagamento: 'text' });
    const { localId: local, pedidoId, metodoPagamento } = corpo;
    const uid = pagadores.exigirPessoa(c);
    const caminho = `locais/${local}/pedidos/${pedidoId}`;
    const ler = () => documents.get<Pedido>(caminho)!;
    // What the staff has only begun for him may still become another order.
    const daEquipe = ler()?.cliente_solicitou === false && antesDaLoja(ler());
    if (ler()?.cliente?.uid !== uid || daEquipe) throw new Refusal(404, 'Pedido não encontrado.');
    // What an earlier attempt has left open may have been paid since.
    comAdquirente(() => cobrancas.abertas(local, pedidoId).forEach((aberta) => cobrancas.conferir(local, aberta)));
    const pedido = ler();
    if (cobrancas.cobrem(local, pedidoId, pedido)) return c.json(PAGO);
    if (encerrado(pedido)) throw new Refusal(409, 'O pedido já foi encerrado.');
    // With one PIX after the other he would keep the last dishes from others all evening.
    if (antesDaLoja(pedido) && vale(pedido) && cobrancas.venceu(local, { ...pedido, id: pedidoId })) {
      throw new Refusal(409, 'O prazo do PIX acabou. Faça o pedido novamente.');
    }
    sobreOPedido(() => recusarDeOutroDia(pedido, ultimoTurno(documents, local), clock.now()));
    // For what the staff has taken money for, he would get it back, and have a receipt that asks for it once more.
    if (pedido.pago || !(centavos(aCobrar(pedido)) > 0)) throw new Refusal(400, 'Não há valor a pagar.');

    // What the business has already was accepted as it is.
    const montado = antesDaLoja(pedido) ? sobreOPedido(() => aceitar(local, pedidoId, pedido)) : {};
    documents.update(caminho, montado);
    const cobrar = metodoPagamento === 'pix' ? gerarPix : cobrarCartao;
    return c.json(comAdquirente(() => cobrar(local, { ...pedido, ...montado, id: pedidoId }, uid, addressOf(c))));
  });

  // As long as a draft waits for its money, it takes nothing, and others may have had the last of what it needs.
  duties.refuse<Pedido>('pedidos', ({ before, after, byClient, id, local }) => {
    const pagou = after?.status === StatusPedido.emCadastro && after.pago;
    if (!byClient && pagou && after.cliente_solicitou && before && !vale(before)) aceitar(local, id, before);
  });

  // Anybody can call these addresses, so the body only says where to look.
  api.post('/pagamento-online/webhook/:adquirente/:localId', async (c) => {
    const { id } = await readBody(c, { id: 'text' });
    comAdquirente(() => cobrancas.avisar(c.req.param('localId'), id));
    return c.json({});
  });

  /** The order as it can be had at this moment; refuses one that cannot. */
  function aceitar(local: string, id: string, pedido: Stored<Pedido>): Partial<Stored<Pedido>> {
    const montado = new MontarPedido(business, versoes.agora(local), id).paraCobrar(lerPedido(pedido));
    exigirEstoque(business, local, { ...pedido, ...montado, id });
    const colocado = { ...pedido, status: StatusPedido.novo };
    if (lugares.falta(`locais/${local}/pedidos/${id}`, colocado)) throw new Refusal(409, LOTADO);
    return montado;
  }

  function cobrarCartao(local: string, pedido: PedidoDoCliente, uid: string, aparelho: string) {
    const escolhido = pedido.cartaoPagamento;
    const cartao = escolhido && documents.get<Cartao>(caminhoDoCartao(local, uid, escolhido.id));
    const ativo = cartao && pagadores.adquirente(local, ADQUIRENTE_DO_CARTAO[cartao.tipo]);
    if (!ativo || ativo.id !== cartao.adquirenteId) throw new Refusal(400, 'Escolha outro cartão');

    const recusas = { [`recusado ${uid}`]: RECUSAS_POR_PESSOA, [`recusado ${aparelho}`]: RECUSAS_POR_APARELHO };
    if (Object.entries(recusas).some(([quem, limite]) => attempts.wait(quem, limite))) {
      throw new Refusal(429, 'Muitos cartões recusados. Escolha outra forma de pagamento.');
    }
    const pagamento = preparar(local, pedido, FormaPagamentoTipo.online);
    if (!pagamento) return PAGO;
    const cobranca = adquirente.cobrarCartao(cartao.id, descrever(local, pedido, pagamento));
    // The answer is lost or late, not the payment.
    if (!cobranca || cobranca.situacao === 'pendente') throw new Refusal(504, '');
    cobrancas.anotar(local, pagamento, cobranca);
    const pago = cobrancas.cobrem(local, pedido.id, pedido);
    if (!pago) attempts.count(recusas);
    const erro = pago ? null : RECUSADO;
    if ((escolhido.erro ?? null) !== erro) {
      documents.update(`locais/${local}/pedidos/${pedido.id}`, { 'cartaoPagamento.erro': erro });
    }
    return pago ? PAGO : { pago, mensagem: RECUSADO };
  }

  /** A code that is still good for the same amount stays. */
  function gerarPix(local: string, pedido: PedidoDoCliente) {
    if (!pagadores.adquirente(local, 'pix')) throw new Refusal(400, 'O pagamento por PIX não está disponível');
    const pagamento = preparar(local, pedido, FormaPagamentoTipo.pixOnline);
    if (!pagamento) return PAGO;
    const { id } = adquirente.criarPix(descrever(local, pedido, pagamento));
    const { nome = '', endereco } = documents.get<{ nome?: string; endereco?: { cidade?: string } }>(
      `locais/${local}`,
    )!;
    const chave = codigoPix({ nome, cidade: endereco?.cidade ?? '', valor: pagamento.valor, cobranca: id });
    const pixOnline = { qrcode: `/adquirente/pix/${id}.svg`, chave };
    documents.update(`locais/${local}/pedidos/${pedido.id}`, { pixOnline });
    return { pixOnline };
  }

  /**
   * The payment to ask the acquirer for: the one that is open already, however often the customer taps. What was open in
   * another way is given up first; if he had just paid that, there is nothing to ask for.
   */
  function preparar(local: string, pedido: PedidoDoCliente, forma: FormaOnline) {
    const abertas = cobrancas.abertas(local, pedido.id);
    const mesma = abertas.find((aberta) => aberta.forma === forma);
    for (const outra of abertas) if (outra !== mesma) cobrancas.desistir(local, outra);
    if (cobrancas.cobrem(local, pedido.id, pedido)) return undefined;
    if (mesma) return mesma;
    limitRequests(attempts, { [`cobranca ${pedido.cliente?.uid}`]: COBRANCAS_POR_PESSOA });
    return cobrancas.abrir(local, pedido, forma);
  }

  function descrever(local: string, { cliente }: Pedido, { cobranca, valor }: PagamentoGuardado) {
    return { id: cobranca, local, valor, descricao: `Pedido de ${cliente?.nome || 'cliente sem nome'}` };
  }
}

/** The app tells its customer otherwise of an order that cannot be had than of a payment that was refused. */
function sobreOPedido<Resposta>(montar: () => Resposta): Resposta {
  try {
    return montar();
  } catch (erro) {
    if (erro instanceof Recusa) throw new Refusal(409, erro.message);
    throw erro;
  }
}

function comAdquirente<Resposta>(falar: () => Resposta): Resposta {
  try {
    return falar();
  } catch (erro) {
    if (erro instanceof ForaDoAr) throw new Refusal(502, 'A operadora do cartão não está respondendo');
    throw erro;
  }
}
