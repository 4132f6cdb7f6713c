/*
 * Checks that the reports come out the same whether the back end adds them up or answers 404 and
 * the device does it instead. Three orders are stored, and the same questions are then asked
 * twice, through Http and through a subclass that refuses nearly all of them. The first answers
 * are what the second are compared with, and a few of their figures are checked directly, so that
 * two equally empty results would not pass.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { Shop } from '../../test/shop';
import { ErroHttp, Http } from '../core/data/http';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';
import { momentoDe } from '../core/time/fuso';
import { alcanceDaJanela } from '../core/time/janela';
import { AgendamentoService } from '../orders/agendamento.service';
import { PedidoService } from '../orders/pedido.service';
import { EstoqueService } from '../stock/estoque.service';
import { BalancoProdutosService } from './balanco-produtos.service';
import { RelatorioFinanceiroService } from './relatorio-financeiro.service';
import { RelatoriosNoAparelho } from './relatorios-no-aparelho';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

/** A back end that knows none of these reports, and of the sales only those of whole days. */
class OutroServidor extends Http {
  override async post<T>(url: string): Promise<T> {
    // Matches only the end of the address: 'faturamento/horario' is refused with 404 like the
    // rest. The amount is that of all three orders, 3 × 92 = 276.
    if (url.endsWith('/faturamento')) return { faturamento: 276, pedidosFinalizados: 3 } as T;
    throw new ErroHttp(404, '');
  }
}

it('adds up the same where the back end does not know the report', async () => {
  const permissoes = { menu: ['Relatórios'], pedidos: [] } as never;
  const { nuvem, localService } = await shop.enter({ nome: 'Ana', tipo: 'Gerência', empresa: true, permissoes });
  const { documents } = shop.platform;
  const edu = { id: 'edu', nome: 'Edu' };
  documents.set('locais/cantina/entregadores/edu', edu);
  const produto = { id: 'pizza', nome: 'Pizza', preco: 40 };
  // The price is a text here, while that of the pizza is a number. Two pizzas with it make 2 × (40
  // + 6) = 92, the value of every order below.
  const borda = { id: 'borda', nome: 'Borda', item: { id: 'bacon', nome: 'Bacon', preco: '6,00' } };
  // What is passed in outros is spread last, so it can replace the type 'Levar'.
  const vender = (id: string, hora: string, outros: object) => {
    const data_hora = momentoDe('2024-03-10', hora);
    const produtos = [{ id, produto, qnt: 2, valor: 92, opcoes: [borda] }];
    const vendido = { status: 'Finalizado', pago: true, data_hora, valor_total: 92, produtos };
    documents.set(`locais/cantina/pedidos/${id}`, { id, tipo: 'Levar', ...vendido, ...outros });
    documents.update(`locais/cantina/pedidos/${id}`, { data_insercao: data_hora });
  };
  vender('a', '12:00', { cliente: { id: 'rui', nome: 'Rui' }, tipo: 'Entregar', valor_entrega: 8, entregador: edu });
  // A delivery without a deliverer, which is what the question for pedidosEntregues with undefined
  // is about.
  vender('b', '20:00', { cliente: { uid: 'eva', nome: 'Eva' }, tipo: 'Entregar', valor_entrega: 0 });
  // The same uid under a newer name: both orders have to count for one customer, called 'Eva
  // Reis'.
  vender('c', '21:00', { cliente: { uid: 'eva', nome: 'Eva Reis' }, desc: 5 });

  // Builds the services anew around the given http, but on the same nuvem and localService, so
  // both rounds see the same orders.
  const respostas = async (http: Http) => {
    const estoque = new EstoqueService(nuvem, http, localService, new ErrorHandlerService());
    const pedidos = new PedidoService(nuvem, localService, http, new AgendamentoService(localService), estoque);
    const noAparelho = new RelatoriosNoAparelho(localService, pedidos);
    const relatorios = new RelatorioFinanceiroService(http, nuvem, localService, noAparelho);
    const produtos = new BalancoProdutosService(http, nuvem, localService);
    const dia = { inicio: '2024-03-10', termino: '2024-03-10' };
    const noite = { de: '18:00', ate: '23:00' };
    const alcance = { ...alcanceDaJanela(dia, noite), janela: noite };
    const entregues = await relatorios.pedidosEntregues(dia, undefined);
    return [
      await relatorios.faturamento(alcance),
      await produtos.somar(dia),
      await produtos.somar(dia, noite),
      await relatorios.clientes(dia, false),
      await relatorios.clientes(dia, true, noite),
      await relatorios.entregas(dia),
      entregues.map(({ id, cliente, data_insercao }) => [id, cliente?.nome, data_insercao]),
    ];
  };
  const doServidor = await respostas(new Http());
  assert.deepEqual(await respostas(new OutroServidor()), doServidor);
  // The evening leaves out the order of 12:00, so 2 × 92 = 184 remains, and the discount of 5 is
  // not taken off that amount.
  assert.partialDeepStrictEqual(doServidor[0], { faturamento: 184, descontosFidelidade: 5 });
  // Over the whole day Eva comes first with two orders, before Rui with one.
  assert.partialDeepStrictEqual(doServidor[3], [{ nome: 'Eva Reis', qnt: 2, total: 184 }, { nome: 'Rui' }]);
});
