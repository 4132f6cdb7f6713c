import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { StatusPagamento, StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { ADQUIRENTE_DO_CARTAO, type Cartao } from '../../../app/payment/cartao';
import { Desfecho } from '../../outside/acquirer/adquirente';
import { exigirEstoque } from '../../stock/limite-de-venda';
import type { Business } from '../business';
import { ConferirPedido } from '../checkout/conferir-pedido';
import { VersoesRecentes } from '../checkout/versoes-recentes';
import { readBody, Refusal } from '../frame/api';
import { Lugares } from '../hours/lugares';
import { LOTADO } from '../hours/reservas';
import { vale } from '../orders/vale';
import { caminho as caminhoDoCartao } from './cartoes';
import { Cobrancas, ENCERRADOS } from './cobrancas';
import { codigoPix } from './codigo-pix';
import { Pagadores } from './pagadores';

interface PedidoDoCliente extends Pedido {
  id: string;
}

const RECUSADO = 'O cartão foi recusado.';

/**
 * Charges an order. How much, and to which card, the stored order says and not the request. However often it is asked
 * for, such as after a lost answer, an order is charged once.
 */
export function pagar(business: Business): void {
  const { api, adquirente, documents } = business;
  const pagadores = new Pagadores(business);
  const cobrancas = new Cobrancas(business);
  const versoes = new VersoesRecentes(business);
  const lugares = new Lugares(business);

  api.post('/pagamento-online/pagar', async (c) => {
    const corpo = await readBody(c, { localId: 'id', pedidoId: 'id', metodoPagamento: 'text' });
    const { localId: local, pedidoId, metodoPagamento } = corpo;
    const uid = pagadores.exigirPessoa(c);
    const caminho = `locais/${local}/pedidos/${pedidoId}`;
    const pedido = documents.get<Pedido>(caminho);
    if (!pedido || pedido.cliente?.uid !== uid) throw new Refusal(404, 'Pedido não encontrado.');
    if (cobrancas.cobrem(local, pedidoId, pedido)) return c.json({ pago: true, mensagem: '' });
    if (ENCERRADOS.includes(pedido.status)) throw new Refusal(409, 'O pedido já foi encerrado.');
    if (!(centavos(pedido.valor_total) > 0)) throw new Refusal(400, 'Não há valor a pagar.');

    const doCliente = { ...pedido, id: pedidoId };
    new ConferirPedido(business, versoes.agora()).conferir(local, doCliente, vale(pedido) ? pedido : undefined);
    exigirEstoque(business, local, doCliente);
    if (lugares.falta(caminho, { ...pedido, status: StatusPedido.novo })) throw new Refusal(409, LOTADO);
    if (metodoPagamento === 'pix') return c.json(gerarPix(local, doCliente));
    const resposta = cobrarCartao(local, uid, doCliente);
    // The answer is lost, not the payment.
    if (!resposta) throw new Refusal(504, '');
    return c.json(resposta);
  });

  // Anybody can call these addresses, so the body only says where to look.
  api.post('/pagamento-online/webhook/:adquirente/:localId', async (c) => {
    const { id } = await readBody(c, { id: 'text' });
    cobrancas.confirmar(c.req.param('localId'), id);
    return c.json({});
  });

  function cobrarCartao(local: string, uid: string, pedido: PedidoDoCliente) {
    const escolhido = pedido.cartaoPagamento;
    const cartao = escolhido && documents.get<Cartao>(caminhoDoCartao(local, uid, escolhido.id));
    const ativo = cartao && pagadores.adquirente(local, ADQUIRENTE_DO_CARTAO[cartao.tipo]);
    if (!ativo || ativo.id !== cartao.adquirenteId) throw new Refusal(400, 'Escolha outro cartão');

    const desfecho = adquirente.proximo;
    adquirente.proximo = Desfecho.aceito;
    if (desfecho === Desfecho.falha) throw new Refusal(502, 'A operadora do cartão não está respondendo');
    return documents.together(() => {
      const cobranca = adquirente.cobrarCartao(cartao.id, descrever(local, pedido), desfecho);
      const pago = cobranca.situacao === 'paga';
      // What was paid before the order changed would come on top. Until the new payment is sure, it is all there is.
      if (pago) cobrancas.desfazer(local, pedido.id);
      const status = pago ? StatusPagamento.confirmado : StatusPagamento.recusado;
      cobrancas.registrar(local, pedido.id, cobranca.id, status, pedido.valor_total);
      const erro = pago ? null : RECUSADO;
      const pagamento = pago && { pago, forma_pagamento: FormaPagamentoTipo.online };
      documents.update(`locais/${local}/pedidos/${pedido.id}`, { ...pagamento, 'cartaoPagamento.erro': erro });
      return desfecho === Desfecho.semResposta ? undefined : { pago, mensagem: erro ?? '' };
    });
  }

  /** A code that is still good for the same amount stays. */
  function gerarPix(local: string, pedido: PedidoDoCliente) {
    const ativo = pagadores.adquirente(local, 'pix');
    if (!ativo) throw new Refusal(400, 'O pagamento por PIX não está disponível');
    const [aberto] = cobrancas.doPedido(local, pedido.id, StatusPagamento.pendente);
    if (aberto && centavos(aberto.valor) === centavos(pedido.valor_total)) return { pixOnline: pedido.pixOnline };
    return documents.together(() => {
      cobrancas.cancelarAbertas(local, pedido.id);
      const { id } = adquirente.criarPix(descrever(local, pedido));
      cobrancas.registrar(local, pedido.id, id, StatusPagamento.pendente, pedido.valor_total);
      const { nome = '', endereco } = documents.get<{ nome?: string; endereco?: { cidade?: string } }>(
        `locais/${local}`,
      )!;
      const chave = codigoPix({ nome, cidade: endereco?.cidade ?? '', valor: pedido.valor_total, cobranca: id });
      const pixOnline = { qrcode: `/adquirente/pix/${id}.svg`, chave };
      documents.update(`locais/${local}/pedidos/${pedido.id}`, { pixOnline });
      return { pixOnline };
    });
  }

  function descrever(local: string, { cliente, valor_total }: Pedido) {
    return { local, valor: valor_total, descricao: `Pedido de ${cliente?.nome || 'cliente sem nome'}` };
  }
}
