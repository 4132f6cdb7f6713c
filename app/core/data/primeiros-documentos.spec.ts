/*
 * Checks the package of documents that the test server sends for the menu's first screen. The
 * first test hands it to a visit, cuts the database off and expects the menu's own services to
 * answer from it. The second reads the package as text and looks for what must and must not be in
 * it. Both use one shop, so records stored by the first are still there in the second.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { disableNetwork } from 'firebase/firestore';
import { filter, firstValueFrom, timeout, type Observable } from 'rxjs';
import { Shop } from '../../../test/shop';
import type { AuthService } from '../../accounts/auth.service';
import { CategoriaService } from '../../catalog/categoria.service';
import { ProdutoService } from '../../catalog/produto.service';
import { CaixaService } from '../../hours/caixa.service';
import { FuncionamentoService } from '../../hours/funcionamento.service';
import { TimeService } from '../time/time.service';
import { Http } from './http';
import { Imagens } from './imagens';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

const pedir = async () => (await fetch(`${location.origin}/primeiros-documentos?caminho=/cantina`)).text();

it('answers all that the menu asks first, before the database has been reached', async () => {
  const { documents } = shop.platform;
  documents.set('locais/cantina/categorias/sucos', { id: 'sucos', descricao: 'Sucos', status: 'Ativado' });
  documents.set('locais/cantina/produtos/caju', { id: 'caju', nome: 'Suco de caju', preco: '9,00', on: true });
  documents.set('locais/cantina/horarios_caixa/t1', { id: 't1', status: 'Aberto', inicio: new Date() });
  documents.set('locais/cantina/dias_funcionamento/d1', { id: 'd1', numeroDaSemana: 1, aberto: true, horariosDia: [] });
  // The package is handed over as a promise, before its text has arrived.
  const { nuvem, localService } = shop.visit(pedir());
  // From here on the server cannot answer, so whatever the queries find was on the device already.
  await disableNetwork(nuvem.firestore);

  const http = new Http();
  // Only the one method that these queries need from the account service.
  const visitante = { isConsumo: () => false } as AuthService;
  const imagens = new Imagens(nuvem, localService);
  const funcionamento = new FuncionamentoService(nuvem, localService);
  const consultas: Record<string, Observable<unknown[]>> = {
    locais: localService.locais$,
    categorias: new CategoriaService(localService, nuvem, http, imagens).buscarAtivos(),
    produtos: new ProdutoService(visitante, localService, nuvem, http, imagens).buscarAtivos(),
    turnos: new CaixaService(nuvem, new TimeService(http), localService, funcionamento).buscarUltimoHorarioCaixa(),
    semana: funcionamento.buscarTodos(),
  };
  // The name of the query is the message, so a failure tells which list did not come.
  for (const [nome, consulta] of Object.entries(consultas)) {
    // An empty list does not count as an answer; after a second without a record the query has
    // failed.
    const resposta = consulta.pipe(
      filter(({ length }) => length > 0),
      timeout(1000),
    );
    await assert.doesNotReject(firstValueFrom(resposta), nome);
  }
});

it('holds what everybody may read, as it is now', async () => {
  const { documents } = shop.platform;
  documents.set('locais/matriz', { nome: 'Matriz', slug: 'matriz', config: {} });
  documents.set('locais/matriz/produtos/pastel', { id: 'pastel', nome: 'Pastel da matriz', on: true });
  documents.set('locais/cantina/usuarios/ana', { uid: 'ana', nome: 'Ana Prado' });
  documents.set('locais/cantina/produtos/manga', { id: 'manga', nome: 'Suco de manga', on: true });
  // Shows that the package does carry products; an empty text would pass the checks for absence
  // below.
  assert.match(await pedir(), /Suco de manga/);
  assert.doesNotMatch(await pedir(), /Pastel da matriz|Ana Prado/);
  // A product that is switched off is gone from the next package, so each request reflects what is
  // stored at that moment.
  documents.update('locais/cantina/produtos/manga', { on: false });
  assert.doesNotMatch(await pedir(), /Suco de manga/);
});
