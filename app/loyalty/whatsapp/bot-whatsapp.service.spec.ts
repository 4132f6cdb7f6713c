import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { Shop } from '../../../test/shop';
import type { AssuntoBot } from './assunto-bot';
import { BotWhatsappService } from './bot-whatsapp.service';

const ASSUNTOS = 'locais/cantina/bot_whatsapp';
let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('gives a business the subjects that it lacks, also from two devices at once', async () => {
  const { documents } = shop.platform;
  documents.set(`${ASSUNTOS}/antigo`, { id: 'antigo', referenciaId: 'Ajuda', ordem: 3, ativado: false });
  const gerente = { tipo: 'Gerência', empresa: true } as const;
  const aparelhos = [await shop.enter(gerente), await shop.enter(gerente)];
  const servicos = aparelhos.map(({ localService }) => new BotWhatsappService(localService));
  await Promise.all(servicos.map((servico) => servico.prepararBot()));

  const assuntos = documents.find<AssuntoBot>(ASSUNTOS);
  assert.deepEqual([assuntos.length, new Set(assuntos.map((um) => um.referenciaId)).size], [42, 42]);
  const respostas = assuntos.flatMap(({ id }) => documents.find(`${ASSUNTOS}/${id}/respostas`));
  // The old subject keeps having none of its own.
  assert.equal(respostas.length, 55);

  const nova = { id: '9', ordem: 2, mensagem: 'Volte sempre!' };
  await servicos[0]!.salvarRespostas('Agradecimento', [nova], '00:30');
  await servicos[1]!.prepararBot();
  assert.equal(documents.get(`${ASSUNTOS}/Agradecimento`)!['tempoOcioso'], '00:30');
  assert.deepEqual(documents.get(`${ASSUNTOS}/Agradecimento/respostas/9`), nova);
});
