/*
 * Writes messages as a manager and checks in the outbox who received them, for each occasion on
 * which a message can go out. The tests share one server and one outbox but each opens a shop of
 * its own, so customers do not mix. Recipients are found by the title of the message, which
 * therefore has to be different in every test. Time moves only when a test sets the clock and runs
 * the timetable.
 */
import assert from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { eventually } from '../../../test/eventually';
import { addManager } from '../../../test/people';
import { TestPlatform } from '../../../test/test-platform';
import type { Data } from '../../frame/plain-values';

const MANHA = new Date('2027-03-05T12:00:00Z');
const DIA_MS = 24 * 3600 * 1000;
const celular = { isApp: true };
let server: TestPlatform;

before(async () => {
  server = await TestPlatform.start();
  server.platform.timetable.start();
});
after(() => server.stop());

// The tests move the clock forwards and back, so each starts again from the same morning.
beforeEach(() => server.platform.clock.set(MANHA));

/** A business of its own, with its customers. */
function abrir(local: string, clientes: Record<string, Data>): void {
  const { documents } = server.platform;
  documents.set(`locais/${local}`, { id: local, nome: 'Cantina' });
  addManager(server, local, 'ana');
  for (const [uid, dados] of Object.entries(clientes)) {
    // Registered more than a year ago, so a customer without orders counts as one who has long
    // stayed away, unless his own data say otherwise.
    const cliente = { uid, nome: uid, tipo: 'Cliente', device: celular, dataCadastro: new Date('2026-01-01') };
    documents.set(`locais/${local}/usuarios/${uid}`, { ...cliente, ...dados });
  }
}

function escrever(local: string, id: string, dados: Data): Promise<string> {
  // The id doubles as the title, with which the text in the outbox begins; recebeu searches for
  // exactly that.
  const mensagem = { id, titulo: id, conteudo: 'Venha!', dataCadastro: MANHA, enviou: false, ...dados };
  return server.set('ana', `locais/${local}/mensagens_empresa/${id}`, mensagem);
}

/** Who got it, after everything that is due has been done. */
async function recebeu(id: string, esperados: string[]): Promise<void> {
  const { outbox, timetable } = server.platform;
  const destinos = () =>
    outbox
      .list()
      .filter(({ text }) => text.startsWith(`${id}: `))
      .map(({ to }) => to)
      .sort();
  timetable.runAll();
  await eventually(() => assert.deepEqual(destinos(), esperados));
  // Further runs would bring a second copy to light. They matter most where nobody is expected,
  // since an empty list matches at once.
  for (let i = 0; i < 5; i++) timetable.runAll();
  assert.deepEqual(destinos(), esperados);
}

test('a message reaches every customer once, with its picture, however often it is saved', async () => {
  const { documents, outbox } = server.platform;
  // As in the demonstration, which shows its mail on a page.
  Object.defineProperty(outbox, 'sendsMail', { value: true });
  // Counts that the app sends along. They must neither hold the message back nor survive: the end
  // shows 2 and 1, not 70 and 8.
  const antiga = { enviou: true, qntEnvio: 70, qntEnvioEmail: 8 };
  // Rui is reached on his device and eva by e-mail. Ivo has neither, teo's field holds two
  // addresses and is refused, and lia wants no messages.
  abrir('centro', {
    rui: {},
    eva: { device: null, email: 'eva@x.com' },
    ivo: { device: null },
    teo: { device: null, email: 'a@x.com, b@x.com' },
    lia: { recebeMensagens: false },
  });
  // A device without an account gets the message too, which makes the second push.
  documents.set('locais/centro/tokens/visita', { token: 't', semCadastro: true, nuncaPediu: true });
  const imagem = '/banner.jpeg';
  for (let vez = 0; vez < 2; vez++) {
    assert.equal(await escrever('centro', 'Oferta', { quandoEnviar: 'agora', imagem, ...antiga }), 'ok');
    await recebeu('Oferta', ['Cliente sem cadastro', 'eva@x.com', 'rui']);
  }
  const { enviou, qntEnvio, qntEnvioEmail } = documents.get('locais/centro/mensagens_empresa/Oferta')!;
  assert.deepEqual([enviou, qntEnvio, qntEnvioEmail], [true, 2, 1]);
  const aviso = { localId: 'centro', imagem, tipo: 'msgEmpresa', msgEmpresaId: 'Oferta' };
  assert.deepEqual(outbox.list().find(({ to }) => to === 'rui')!.data, aviso);

  const sair = /\S+\/parar\/\S+/.exec(outbox.list().find(({ to }) => to === 'eva@x.com')!.text)![0];
  // Opening the link only shows the question; the button's POST is what stops the messages.
  assert.equal((await fetch(sair)).status, 200);
  assert.notEqual(documents.get('locais/centro/usuarios/eva')!['recebeMensagens'], false);
  await fetch(sair, { method: 'POST' });
  assert.equal(documents.get('locais/centro/usuarios/eva')!['recebeMensagens'], false);
  // One more character and the signed key no longer opens.
  assert.equal((await fetch(`${sair}x`)).status, 404);
});

test('a scheduled message waits for its moment, and one that was deleted meanwhile is not sent', async () => {
  const { clock, documents } = server.platform;
  abrir('batel', { rui: {} });
  const dataEnvio = new Date(MANHA.getTime() + 2 * DIA_MS);
  await escrever('batel', 'Domingo', { quandoEnviar: 'agendado', dataEnvio });
  await escrever('batel', 'Engano', { quandoEnviar: 'agendado', dataEnvio });
  documents.remove('locais/batel/mensagens_empresa/Engano');
  // Two days early nothing may go out, however often the timetable runs.
  await recebeu('Domingo', []);
  clock.set(dataEnvio);
  await recebeu('Domingo', ['rui']);
  await recebeu('Engano', []);
});

test('those who never ordered, and those who have not ordered for 15 days, are found by their orders', async () => {
  const { clock, documents } = server.platform;
  abrir('norte', { novo: { dataCadastro: MANHA }, curioso: {}, fiel: {}, sumido: { qntPedidos: 3 } });
  const pedir = (uid: string, diasAtras: number, status: string) => {
    // The order carries no date of its own, so the clock is set back to make it old.
    clock.set(new Date(MANHA.getTime() - diasAtras * DIA_MS));
    documents.set(`locais/norte/pedidos/${uid}${diasAtras}`, { status, cliente: { uid }, valor_total: 10 });
  };
  // A cancelled order still counts as placed, 20 days ago. The one that sumido merely began
  // yesterday does not make him recent.
  pedir('sumido', 20, 'Cancelado');
  pedir('fiel', 14, 'Novo');
  pedir('curioso', 1, 'Em cadastro');
  pedir('sumido', 1, 'Em cadastro');
  clock.set(MANHA);
  await escrever('norte', 'Primeiro', { quandoEnviar: 'nuncaPediu' });
  await recebeu('Primeiro', ['curioso', 'novo']);
  await escrever('norte', 'Saudade', { quandoEnviar: 'naoPediuRecente' });
  // Novo registered today and fiel ordered 14 days ago, so neither is missed yet.
  await recebeu('Saudade', ['curioso', 'sumido']);
});

test('a birthday, an opened shop and an order left half way each bring their message once', async () => {
  const { clock, documents } = server.platform;
  abrir('sul', { rui: { dataAniversario: '05-03' }, eva: { dataNascimento: '1990-03-06' } });
  await escrever('sul', 'Parabéns', { quandoEnviar: 'niver' });
  await recebeu('Parabéns', ['rui']);
  clock.set(new Date(MANHA.getTime() + DIA_MS));
  // The outbox keeps rui's message of the day before, so both names mean one message each.
  await recebeu('Parabéns', ['eva', 'rui']);

  await escrever('sul', 'Abrimos', { quandoEnviar: 'aoAbrirCaixa' });
  await recebeu('Abrimos', []);
  documents.set('locais/sul/horarios_caixa/t1', { id: 't1', status: 'Aberto', inicio: clock.now() });
  // Pausing and reopening the same shift is no new opening and must not send the message again.
  documents.update('locais/sul/horarios_caixa/t1', { status: 'Fechado', pausado: true });
  documents.update('locais/sul/horarios_caixa/t1', { status: 'Aberto', pausado: false });
  await recebeu('Abrimos', ['eva', 'rui']);

  await escrever('sul', 'Esqueceu?', { quandoEnviar: 'pedidoEmCadastro' });
  // Rui leaves two orders unfinished but is to be reminded once.
  for (const uid of ['eva', 'rui', 'rui']) {
    const pedido = { status: 'Em cadastro', cliente: { uid }, valor_total: 10 };
    documents.set(`locais/sul/pedidos/${documents.newId()}`, pedido);
  }
  await recebeu('Esqueceu?', []);
  clock.set(new Date(clock.now().getTime() + DIA_MS / 48));
  // Eva places an order half an hour later, so after the full hour only rui still needs the
  // reminder.
  documents.set('locais/sul/pedidos/por-telefone', { status: 'Novo', cliente: { uid: 'eva' }, valor_total: 10 });
  clock.set(new Date(clock.now().getTime() + DIA_MS / 48));
  await recebeu('Esqueceu?', ['rui']);
});
