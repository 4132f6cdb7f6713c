import { TipoUsuario, type Cliente } from '../../../app/accounts/usuario';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm, momentoDe } from '../../../app/core/time/fuso';
import type { Business } from '../../business/business';
import { abrirEstoque } from '../insumos';
import { NOTA_FISCAL, UNIDADES } from '../unidades';
import { Atendimento } from './atendimento';
import { Avaliacoes } from './avaliacoes';
import { abrirCaixa, fecharCaixa } from './caixa';
import { cadastrarClientela } from './clientela';
import { Compras } from './compras';
import { lancarContas } from './contas';
import { conversar, escreverAosClientes } from './mensagens';
import { ESTOQUE_DO_MES } from './estoque';
import { Notas } from './notas';
import { Sorteio } from './sorteio';

/** Whoever manages a business with a past uses more of the app. */
const AJUSTES = {
  'config.financeiroConfig': { ativado: true, ativadoCaixa: true, ativadoRelatorio: true },
  'config.vendaPrazo': true,
  'config.configPrazo': 'cobrarPorPedido',
  'config.qntDiasCobrarPedido': 10,
  defNotaFiscal: NOTA_FISCAL,
};

/**
 * Lets the head office live through its last days: the clock shows them one after the other, people order, pay and say
 * what they think, and the back end works out what follows, as it always does.
 */
export function viverMes(business: Business, dias: number): void {
  const { clock, documents } = business;
  const [{ id: local, taxas }] = UNIDADES as [(typeof UNIDADES)[0]];
  documents.update(`locais/${local}`, AJUSTES);
  const daqui = { where: { tipo: TipoUsuario.cliente }, orderBy: 'nome', descending: true };
  const conhecidos = documents.find<Cliente>(`locais/${local}/usuarios`, daqui);
  const novos = cadastrarClientela(business, local, Object.keys(taxas));
  lancarContas(business, local);
  abrirEstoque(business, local, ESTOQUE_DO_MES);

  const sorteio = new Sorteio();
  const compras = new Compras(business, local, sorteio);
  const atendimento = new Atendimento(business, local, [...conhecidos, ...novos], sorteio);
  const avaliacoes = new Avaliacoes(business, local);
  const notas = new Notas(business, local);
  const hoje = diaEm(new Date());
  for (let dia = somarDias(hoje, -dias); dia < hoje; dia = somarDias(dia, 1)) {
    clock.set(momentoDe(dia, '09:00'));
    compras.repor();
    clock.set(momentoDe(dia, '11:00'));
    const turno = abrirTurno(business, local);
    const caixa = abrirCaixa(business, local);
    atendimento.receberDividas(dia);
    for (const atendido of atendimento.atender(dia)) {
      avaliacoes.ouvir(atendido);
      notas.oferecer(atendido);
    }
    clock.set(momentoDe(dia, '23:00'));
    fecharCaixa(business, caixa);
    documents.update(turno, { status: 'Fechado', fechouAuto: true, termino: clock.now() });
  }
  conversar(business, local, novos);

  clock.set(new Date());
  escreverAosClientes(business, local);
  notas.emitirEsquecida();
  abrirCaixa(business, local);
}

/** As the staff does it by hand. Answers where the shift is kept. */
function abrirTurno({ documents }: Business, local: string): string {
  const id = documents.newId();
  const caminho = `locais/${local}/horarios_caixa/${id}`;
  documents.set(caminho, { id, manual: true, inicio: null, agendamento: false, exibeAlerta: false });
  return caminho;
}
