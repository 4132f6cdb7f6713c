/*
 * Answers a request to repeat an order with a fresh draft made from the old one. The route has
 * `exigirPedido` find the order, then rebuilds it line by line against the product, ingredient and
 * business documents as they are now. Lines that pass go into the draft, and the products of the
 * others are sent beside it.
 */
import { vendidosNoCanal } from '../../../app/catalog/canal-de-venda';
import { linhaDisponivel, linhaIncompleta, linhaMudou } from '../../../app/catalog/choices/linha-mudou';
import { recalcularLinha, type IngredientesAtuais } from '../../../app/catalog/choices/recalcular-linha';
import type { Ingrediente } from '../../../app/catalog/ingrediente';
import { regraDosSabores } from '../../../app/catalog/preco-dos-sabores';
import type { Produto } from '../../../app/catalog/produto';
import type { Local } from '../../../app/core/business-document/local';
import { novoPedido, StatusPedido, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { ProdutoPedido } from '../../../app/orders/record/produto-pedido';
import { somaDasLinhas } from '../../../app/orders/record/soma-das-linhas';
import type { Business } from '../business';
import { readBody } from '../frame/api';
import { exigirPedido } from './exigir-pedido';

/** Prepares an order to be placed once more: with what is still sold, at today's prices. It stores nothing. */
export function repeticao(business: Business): void {
  const { api, documents } = business;
  api.post('/pedidos/clonar-ultimo', async (c) => {
    const { pedido: id, local } = await readBody(c, { pedido: 'id', local: 'id' });
    const pedido = exigirPedido(business, c, local, id);
    // Each line stays paired with its repetition, so that the products of refused lines can still
    // be named. Of three lines with one refused, two go into the draft, one product into
    // `desativados`, and `sucesso` is true. With all refused, `sucesso` is false and the draft has
    // no lines.
    const linhas = pedido.produtos.map((linha) => ({ linha, repetida: repetir(local, linha) }));
    const produtos = linhas.flatMap(({ repetida }) => repetida ?? []);
    const desativados = linhas.filter(({ repetida }) => !repetida).map(({ linha: { produto } }) => ({ produto }));
    return c.json({ pedido: { sucesso: produtos.length > 0, pedido: comecar(pedido, produtos), desativados } });
  });

  /** Nothing when the product, or something chosen with it, cannot be had any more. */
  function repetir(local: string, { qntResgatado, ...linha }: ProdutoPedido): ProdutoPedido | undefined {
    const produto = documents.get<Produto>(`locais/${local}/produtos/${linha.produto.id}`);
    const ingredientes = lerIngredientes(local, linha);
    // The product has to be there before the later tests, which read it.
    if (!produto || !vendidosNoCanal([produto], false).length || !linhaDisponivel(produto, linha)) return undefined;
    if (linhaMudou(produto, linha, ingredientes) || linhaIncompleta(produto, linha, ingredientes)) return undefined;
    const config = documents.get<Local>(`locais/${local}`)?.config;
    // Id and unit times belong to the old line, so the copy starts without them, as it does
    // without `qntResgatado`.
    return recalcularLinha({ ...linha, id: null, ps: [] }, produto, ingredientes, regraDosSabores(produto, config));
  }

  function lerIngredientes(local: string, { produto }: ProdutoPedido): IngredientesAtuais {
    // The ids come from the line as it was ordered, not from today's product. An ingredient
    // without a document gets no entry in the map.
    const ids = (produto.adicionais ?? []).map(({ ingrediente }) => ingrediente.id);
    const atuais = ids.map((id) => [id, documents.get<Ingrediente>(`locais/${local}/ingredientes/${id}`)] as const);
    return new Map(atuais.filter((par): par is [string, Ingrediente] => !!par[1]));
  }
}

/** Only what the customer would choose again; payment, coupon and points belong to the old order. */
function comecar(pedido: Pedido, produtos: ProdutoPedido[]): Pedido {
  // What is not named here keeps the value that `novoPedido` gives it.
  const { tipo, cliente, endereco_entrega, enderecoRetirar, qntPessoas } = pedido;
  return {
    ...novoPedido(),
    status: StatusPedido.emCadastro,
    cliente_solicitou: true,
    tipo: tipo === TipoPedido.consumir ? null : tipo,
    cliente,
    endereco_entrega,
    enderecoRetirar,
    qntPessoas,
    produtos,
    valor_total: somaDasLinhas(produtos),
  };
}
