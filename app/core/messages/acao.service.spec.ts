import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { doc, setDoc } from 'firebase/firestore';
import { Shop } from '../../../test/shop';
import { ErroHttp } from '../data/http';
import type { NetworkService } from '../device/network.service';
import { Recusa } from '../recusa';
import type { ErrorHandlerService } from '../reporting/error-handler.service';
import { AcaoService } from './acao.service';
import type { LoadingService } from './loading.service';
import type { MsgService } from './msg.service';

let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('tells a refusal in its own words, reports every other failure, and answers whether it worked', async () => {
  const visto: unknown[] = [];
  const acaoService = new AcaoService(
    { exigirConexao: () => true } as NetworkService,
    {
      // Notes when the cover comes and goes. Texts must land between the two marks, so people are
      // told before the screen is free.
      durante: (acao: () => Promise<boolean>) => {
        visto.push('coberta');
        return acao().finally(() => visto.push('livre'));
      },
    } as LoadingService,
    { exibirAlert: (_: string, texto: string) => visto.push(texto) } as unknown as MsgService,
    { registrarErro: () => visto.push('relatado') } as unknown as ErrorHandlerService,
  );
  const { localService } = await shop.enter({ tipo: 'Gerência', empresa: true });
  // Each call makes a document with a new id, so a second one is refused for the shift already
  // open and not for a repeated id.
  const abrirCaixa = () => {
    const turno = doc(localService.colecao('horarios_caixa'));
    return setDoc(turno, { id: turno.id, manual: true, inicio: null });
  };
  // Opens the first shift outside the service; without it the case further down would succeed.
  await abrirCaixa();

  const falhar = (erro: Error) => () => Promise.reject(erro);
  // The action, whether it worked, and then what must be noted between "coberta" and "livre".
  const casos: [acao: () => Promise<unknown>, funcionou: boolean, ...dito: string[]][] = [
    [() => Promise.resolve(), true],
    [falhar(new Recusa('O pedido mudou.')), false, 'O pedido mudou.'],
    [falhar(new ErroHttp(400, { msg: 'Cartão recusado.' })), false, 'Cartão recusado.'],
    [abrirCaixa, false, 'O caixa já está aberto.'],
    [falhar(new ErroHttp(502, 'Bad Gateway')), false, 'relatado', 'Tente de novo.'],
    // What the database client itself refuses is a mistake of ours.
    [() => setDoc(doc(localService.colecao('mesas')), { a: undefined }), false, 'relatado', 'Tente de novo.'],
  ];
  for (const [acao, funcionou, ...dito] of casos) {
    visto.length = 0;
    assert.equal(await acaoService.executar(acao, 'Falha', 'Tente de novo.'), funcionou);
    assert.deepEqual(visto, ['coberta', ...dito, 'livre']);
  }
});
