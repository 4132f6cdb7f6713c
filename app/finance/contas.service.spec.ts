import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { Timestamp } from 'firebase/firestore';
import { filter, firstValueFrom } from 'rxjs';
import { Shop } from '../../test/shop';
import type { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { momentoDe } from '../core/time/fuso';
import { limitesDe } from '../core/time/periodos';
import { TimeService } from '../core/time/time.service';
import { CategoriaDespesaService } from './categoria-despesa.service';
import type { Despesa } from './despesa';
import { DespesaService } from './despesa.service';
import { ReceitaService } from './receita.service';

let shop: Shop;
let localService: LocalService;

const permissoes = { menu: ['Despesas' as const, 'Receitas' as const, 'Categorias de Despesa' as const], pedidos: [] };
const noDia = (dia: string) => Timestamp.fromDate(momentoDe(dia));
const nova = (dia: string) => ({
  descricao: 'Aluguel',
  valor: 1500,
  categoria: null,
  formaPagamento: 'pix',
  status: 'PENDENTE' as const,
  dataCompetencia: noDia(dia),
  dataVencimento: noDia(dia),
  dataPagamento: null,
});

before(async () => {
  shop = await Shop.open();
  const bandeiras = [{ nome: 'Visa', diasReceber: 1, taxa: 1.99 }];
  shop.platform.documents.update('locais/cantina', { tipoCartoes: [{ tipo: 'Débito', bandeiras }] });
  ({ localService } = await shop.enter({ tipo: 'Gerência', empresa: true, permissoes }));
  await firstValueFrom(localService.local$.pipe(filter(Boolean)));
});
after(() => shop.close());

it('gives a business its first categories once, however many devices open the list', async () => {
  const outra = await shop.enter({ tipo: 'Gerência', empresa: true, permissoes });
  const aparelhos = [localService, outra.localService].map((local) => new CategoriaDespesaService(local));
  await Promise.all(aparelhos.map((aparelho) => aparelho.cadastrarBase()));
  await aparelhos[0]!.excluir('base-financeiro-1');
  await aparelhos[1]!.cadastrarBase();
  const descricoes = (await firstValueFrom(aparelhos[0]!.listarTodos())).map(({ descricao }) => descricao);
  assert.equal(descricoes.length, 27);
  assert.deepEqual(descricoes.slice(-2), ['Transporte', 'iFood']);
  const [ifood] = await aparelhos[0]!.buscarPorNomeUmaVez('iFood');
  assert.deepEqual(ifood, { ...aparelhos[0]!.getBase()[4], id: ifood!.id });
});

it('stores an expense with those that follow, and lists what is due in a period', async () => {
  const despesaService = new DespesaService(localService, new TimeService(new Http()));
  const primeira = nova('2025-01-31');
  const repeticao = { quantidade: 2, frequencia: 'mensal' as const };
  const seguintes = despesaService.criarRecorrencia(primeira, repeticao, '1500,50', '31/01/2025');
  await despesaService.salvarRecorrencia(repeticao, primeira, seguintes);
  const { inicio, termino } = limitesDe({ inicio: '2025-01-31', termino: '2025-02-28' });
  const despesas = await firstValueFrom(despesaService.listarPorData(inicio, termino));
  assert.partialDeepStrictEqual(despesas, [
    { ...nova('2025-02-28'), descricao: 'Aluguel (2/3)', valor: 1500.5, recorrente: true },
    primeira,
  ]);
  const [recorrencia] = shop.platform.documents.find<{ despesas: Despesa[] }>('locais/cantina/recorrencias_despesa');
  assert.equal(recorrencia!.despesas[0]!.id, despesas[1]!.id);
  assert.equal(recorrencia!.despesas.length, 3);
});

it('settles a card when its revenue is paid', async () => {
  const receitaService = new ReceitaService(localService);
  const cartao = { tipo: 'outraReceita' as const, formaPagamento: 'Cartão de Débito', bandeiraCartao: 'Visa' };
  const { id } = await receitaService.cadastrar({ ...nova('2024-12-31'), ...cartao });
  await receitaService.pagar({ id, valor: 1450, dataPagamento: noDia('2024-12-31') });
  assert.partialDeepStrictEqual(shop.platform.documents.get(`locais/cantina/receitas/${id}`), {
    status: 'PAGO',
    valor: 1450,
    taxa: 1.99,
    dataCredito: momentoDe('2025-01-01'),
  });
  await receitaService.excluir(id);
  await assert.rejects(receitaService.pagar({ id, valor: 1, dataPagamento: noDia('2024-12-31') }));
});
