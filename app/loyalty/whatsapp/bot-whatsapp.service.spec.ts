/*
 * Runs the bot service against a test shop and checks the documents that it leaves there. One test
 * lets two devices complete the default subjects at the same moment, the other adds a subject and
 * then changes its answers and idle time one by one. Both work on the one shop that is opened
 * before them and closed after them.
 */
import assert from 'node:assert/strict';
import { after, before, it } from 'node:test';
import { Shop } from '../../../test/shop';
import type { AssuntoBot, RespostaBot } from './assunto-bot';
import { BotWhatsappService } from './bot-whatsapp.service';

const ASSUNTOS = 'locais/cantina/bot_whatsapp';
let shop: Shop;

before(async () => (shop = await Shop.open()));
after(() => shop.close());

it('gives a business the subjects that it lacks, also from two devices at once', async () => {
  const { documents } = shop.platform;
  // Its id differs from its referenciaId, so only a comparison of that field can tell that the
  // business has it already.
  documents.set(`${ASSUNTOS}/antigo`, { id: 'antigo', referenciaId: 'Ajuda', ordem: 3, ativado: false });
  const gerente = { tipo: 'Gerência', empresa: true } as const;
  const aparelhos = [await shop.enter(gerente), await shop.enter(gerente)];
  const servicos = aparelhos.map(({ localService }) => new BotWhatsappService(localService));
  // Both may find the same subjects missing, so this counts on the second look inside the
  // transaction.
  await Promise.all(servicos.map((servico) => servico.prepararBot()));

  const assuntos = documents.find<AssuntoBot>(ASSUNTOS);
  // As many different referenciaId as documents means that none was stored twice.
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

it('keeps a subject of its own with its answers, and changes each by itself', async () => {
  const { documents } = shop.platform;
  const { localService } = await shop.enter({ tipo: 'Gerência', empresa: true });
  const servico = new BotWhatsappService(localService);
  const novo = { referenciaId: 'Estacionamento', tipo: 'Atendimento', ordem: 40, descricao: 'Onde?', ativado: true };
  // The first round stores answers 1 and 3, as the empty text is skipped but keeps its number. The
  // second finds the subject there and stores nothing.
  for (const respostas of [['Na rua.', '', 'No pátio.'], ['Em lugar nenhum.']]) await servico.addBot(novo, respostas);
  const assunto = documents.find<AssuntoBot>(ASSUNTOS, { where: { referenciaId: 'Estacionamento' } })[0]!;
  const { id } = await servico.adicionarResposta(assunto, { mensagem: 'Em frente.', ordem: 4 });
  await servico.editarResposta(assunto, { id: '1', mensagem: 'Na praça.', ordem: 1 });
  await servico.atualizarTempoOciosoAssuntoBot(assunto, '01:00');
  const respostas = documents.find<RespostaBot>(`${ASSUNTOS}/${assunto.id}/respostas`, { orderBy: 'ordem' });
  assert.deepEqual(
    respostas.map(({ ordem, mensagem }) => [ordem, mensagem]),
    [
      [1, 'Na praça.'],
      [3, 'No pátio.'],
      [4, 'Em frente.'],
    ],
  );
  assert.equal(respostas[2]!.id, id);
  assert.equal(documents.get(`${ASSUNTOS}/${assunto.id}`)!['tempoOcioso'], '01:00');
});
