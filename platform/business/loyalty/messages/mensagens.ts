import { TipoUsuario } from '../../../../app/accounts/usuario';
import { Recusa } from '../../../../app/core/recusa';
import { diaEm, horaEm } from '../../../../app/core/time/fuso';
import { recebePedidos } from '../../../../app/hours/horario';
import type { MensagemEmpresa } from '../../../../app/loyalty/messages/mensagem-empresa';
import { tipoDeEnvio, type QuandoEnviar } from '../../../../app/loyalty/messages/quando-enviar';
import { StatusPedido } from '../../../../app/orders/record/pedido';
import type { Business } from '../../business';
import { Appointments } from '../../frame/appointments';
import type { Found } from '../../frame/documents';
import { attemptEach } from '../../frame/timetable';
import { fusoDoLocal } from '../../hours/fuso-do-local';
import type { Turno } from '../../hours/turno';
import { ultimoPedido } from '../ultimo-pedido';
import { criarEntrega } from './entrega';
import { fazAniversario } from './faz-aniversario';
import { ehPara, type Pessoa } from './publico';

const HORA_MS = 3600 * 1000;
/** A customer who began an order is left alone for so long, and after a day he has other plans. */
const ESPERA_MS = HORA_MS / 2;
const DESISTIU_MS = 24 * HORA_MS;
/** Nobody is congratulated in his sleep. */
const PARABENS_DESDE = '08:00';
const DE_UMA_VEZ = 50;

interface Deixado {
  cliente?: { uid?: string };
  data_insercao: Date;
}

interface Envio {
  mensagem: string;
}

/** Sends the messages that the business writes for its customers, each at its time and once to everybody. */
export function mensagens(business: Business): void {
  const { clock, documents, duties, memory, sweeps, timetable } = business;
  const entregar = criarEntrega(business);
  const agendadas = new Appointments(business, 'mensagem-agendada/');

  duties.keep('mensagens_empresa', ['enviou', 'qntEnvio', 'qntEnvioEmail']);
  duties.complete<MensagemEmpresa>('mensagens_empresa', (change) => {
    const { before, after, time } = change;
    // One that repeats another begins anew.
    if (!before && after.enviou === undefined) change.set({ enviou: false });
    // The staff's list goes by it. What it does not show would be sent for ever.
    if (!after.dataCadastro) change.set({ dataCadastro: time });
  });

  // Two managers may write one each in the same moment, and only one would ever be sent.
  duties.refuse<MensagemEmpresa>('mensagens_empresa', ({ before, after, id, local }) => {
    if (before || !after || tipoDeEnvio(after.quandoEnviar)?.grupo !== 'padrao') return;
    const outra = daOcasiao(local, after.quandoEnviar).some((mensagem) => mensagem.id !== id);
    if (outra) throw new Recusa('Já existe uma mensagem para esta ocasião. Altere a que existe.');
  });

  duties.follow<MensagemEmpresa>('mensagens_empresa', ({ before, after, id, local, time }) => {
    const grupo = !before && tipoDeEnvio(after?.quandoEnviar)?.grupo;
    if (!after || !grupo) return;
    if (grupo === 'imediato') enviar(local, id);
    if (grupo === 'agendadas') agendadas.make(after.dataEnvio ?? time, `${local}/${id}`);
    if (after.quandoEnviar === 'niver') parabenizar(local);
  });

  timetable.every(1, () => {
    agendadas.keep(DE_UMA_VEZ, ({ subject }) => {
      const [local, id] = subject.split('/') as [string, string];
      enviar(local, id);
    });
  });

  duties.follow<Turno>('horarios_caixa', ({ before, after, local }) => {
    if (!before && recebePedidos(after)) for (const { id } of daOcasiao(local, 'aoAbrirCaixa')) enviar(local, id);
  });

  timetable.every(3600, () => {
    attemptEach(documents.find('locais', { only: [] }), ({ id }) => parabenizar(id));
  });

  timetable.every(60, () => {
    attemptEach(documents.find('locais', { only: [] }), ({ id }) => lembrarDoPedido(id));
  });

  const aosCadastrados = sweeps.define<Pessoa, Envio>({
    name: 'mensagem-aos-cadastrados',
    collection: 'usuarios',
    where: () => ({ tipo: TipoUsuario.cliente }),
    perform: (pessoa, local, { mensagem }) => entregarSe(local, mensagem, pessoa),
  });

  const aosSemCadastro = sweeps.define<{ nuncaPediu?: boolean }, Envio>({
    name: 'mensagem-aos-sem-cadastro',
    collection: 'tokens',
    where: () => ({ semCadastro: true }),
    perform({ id, nuncaPediu }, local, { mensagem }) {
      if (documents.get<Pessoa>(`locais/${local}/usuarios/${id}`)?.tipo === TipoUsuario.cliente) return;
      entregarSe(local, mensagem, { id, uid: id, qntPedidos: nuncaPediu === false ? 1 : 0 });
    },
  });

  const aosAniversariantes = sweeps.define<Pessoa, Envio & { dia: string }>({
    name: 'mensagem-aos-aniversariantes',
    collection: 'usuarios',
    where: () => ({ tipo: TipoUsuario.cliente }),
    perform(pessoa, local, { mensagem, dia }) {
      if (!fazAniversario(pessoa, dia) || !memory.once(`parabens/${local}/${pessoa.id}/${dia.slice(0, 4)}`)) return;
      entregar(local, mensagem, pessoa.id, pessoa);
    },
  });

  function entregarSe(local: string, mensagem: string, pessoa: Found<Pessoa>): void {
    const { quandoEnviar } = documents.get<MensagemEmpresa>(`locais/${local}/mensagens_empresa/${mensagem}`) ?? {};
    if (quandoEnviar && ehPara(documents, local, quandoEnviar, pessoa, clock.now())) {
      entregar(local, mensagem, pessoa.id, pessoa);
    }
  }

  /** Begins to send it to everybody for whom it is meant. */
  function enviar(local: string, id: string): void {
    if (!marcar(local, id)) return;
    aosCadastrados(local, { mensagem: id });
    aosSemCadastro(local, { mensagem: id });
  }

  /** From now on the staff sees how many it has reached. False when it was deleted before its time. */
  function marcar(local: string, id: string): boolean {
    const caminho = `locais/${local}/mensagens_empresa/${id}`;
    const mensagem = documents.get<MensagemEmpresa>(caminho);
    if (!mensagem) return false;
    const { enviou, qntEnvio = 0, qntEnvioEmail = 0 } = mensagem;
    if (!enviou) documents.update(caminho, { enviou: true, qntEnvio, qntEnvioEmail });
    return true;
  }

  function daOcasiao(local: string, quandoEnviar: QuandoEnviar): Found<MensagemEmpresa>[] {
    return documents.find(`locais/${local}/mensagens_empresa`, { where: { quandoEnviar }, limit: 1 });
  }

  function parabenizar(local: string): void {
    const fuso = fusoDoLocal(documents, local);
    const agora = clock.now();
    if (horaEm(agora, fuso) < PARABENS_DESDE) return;
    for (const { id } of daOcasiao(local, 'niver')) {
      marcar(local, id);
      aosAniversariantes(local, { mensagem: id, dia: diaEm(agora, fuso) });
    }
  }

  /** Writes to whoever has left an order half way: once for each order, and no more than once a day. */
  function lembrarDoPedido(local: string): void {
    const [mensagem] = daOcasiao(local, 'pedidoEmCadastro');
    if (!mensagem) return;
    const agora = clock.now();
    const hoje = diaEm(agora, fusoDoLocal(documents, local));
    const deixados = documents.find<Deixado>(`locais/${local}/pedidos`, {
      where: { status: StatusPedido.emCadastro },
      orderBy: 'data_insercao',
      from: new Date(Number(agora) - DESISTIU_MS),
      until: new Date(Number(agora) - ESPERA_MS),
      only: ['cliente', 'data_insercao'],
    });
    attemptEach(deixados, ({ id, cliente, data_insercao }) =>
      documents.together(() => {
        const uid = cliente?.uid;
        if (!uid || !memory.once(`pedido-lembrado/${local}/${id}`)) return;
        // He may have ordered by telephone instead.
        const ultimo = ultimoPedido(documents, local, { uid });
        if (ultimo?.data_insercao && ultimo.data_insercao > data_insercao) return;
        // However many he leaves, and whosever address he has given.
        if (!memory.once(`cliente-lembrado/${local}/${uid}/${hoje}`)) return;
        marcar(local, mensagem.id);
        entregar(local, mensagem.id, uid, documents.get<Pessoa>(`locais/${local}/usuarios/${uid}`) ?? {});
      }),
    );
  }
}
