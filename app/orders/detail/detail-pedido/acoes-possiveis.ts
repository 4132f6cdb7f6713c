/*
 * Decides which buttons the screen of an order offers, without carrying anything out: a button
 * only names its action. The functions take the same situation and ask the guards and the table of
 * movements, so the rules about status and permission stay there, while the choice, wording and
 * order of buttons are made here. An undecided delivery shapes both the menu and the footer of the
 * staff.
 */
import type { Local } from '../../../core/business-document/local';
import {
  exibeAvaliar,
  exibeCancelarNfce,
  exibeChat,
  exibeConfirmarFooter,
  exibeEditar,
  exibeEditarCliente,
  exibeEmitirNfce,
  exibeEntregue,
  exibeExcluir,
  exibeFinalizarFooter,
  exibeImprimir,
  exibePagarPrazo,
  exibeRepetir,
  isDistanciaMaior,
  isSemBairro,
} from '../../guardas-pedido';
import { ehCliente, encerrado, podeMover, type NomeMovimento, type Pessoa } from '../../movimentos';
import type { Pedido } from '../../record/pedido';

/** Everything that somebody can ask for on the screen of an order. */
export type Acao =
  | 'pagarPedido'
  | 'confirmarPedido'
  | 'cadastrarBairroTaxa'
  | 'definirTaxaGratis'
  | 'editar'
  | 'produzirPedido'
  | 'retirarPedido'
  | 'entregarPedido'
  | 'entregue'
  | 'emitirNfce'
  | 'cancelarNfce'
  | 'finalizarPedido'
  | 'abrirChat'
  | 'rejeitar'
  | 'cancelarEmpresa'
  | 'excluir'
  | 'imprimir'
  | 'cancelar'
  | 'repetirPedido'
  | 'avaliar';

/**
 * The same action may carry another text elsewhere: 'retirarPedido' reads 'Pronto para retirar' in
 * the menu and 'Retirar' in the footer.
 */
export interface Botao {
  acao: Acao;
  texto: string;
  icone?: string;
  destaque?: boolean;
}

/**
 * What the decisions depend on. The caller says with equipe whether the staff's view is meant;
 * pessoa is what permissions are checked against.
 */
interface Situacao {
  pedido: Pedido;
  pessoa: Pessoa;
  equipe: boolean;
  local: Local | undefined;
  /** The customer has rated the order; undefined while that is not known. */
  avaliado?: boolean;
}

/** The staff's menu, from the top. */
export function menuDoPedido(situacao: Situacao): Botao[] {
  const { pedido, pessoa, local } = situacao;
  const pode = (movimento: NomeMovimento) => podeMover(pedido, movimento, pessoa);
  // Kept because it also decides which button stands out further down.
  const confirma = pode('confirmar');

  // These five are prepared ahead because both forms of the menu below use them; one that does not
  // apply is false and drops out in presentes.
  const emitirNfce = exibeEmitirNfce(pedido, local) && botao('emitirNfce', 'Emitir NFC-e', 'document');
  const cancelarNfce = exibeCancelarNfce(pedido, local) && botao('cancelarNfce', 'Cancelar NFC-e', 'document');
  const mensagem = exibeChat(pedido, pessoa, local) && botao('abrirChat', 'Enviar Mensagem', 'chatbubbles');
  const rejeitar = pode('rejeitar') && botao('rejeitar', 'Rejeitar', 'close');
  const excluir = exibeExcluir(pedido, pessoa, local) && botao('excluir', 'Excluir', 'trash');

  // Before anything else, somebody has to decide about the delivery.
  if (isSemBairro(pedido) || isDistanciaMaior(pedido)) {
    // Producing, delivering, changing and paying are held back here until the delivery is settled.
    return presentes(...decisoesDaEntrega(situacao), emitirNfce, cancelarNfce, mensagem, rejeitar, excluir);
  }
  // The order of the arguments is the order on screen. Changing stands out only when confirming is
  // not possible: a new order highlights 'Confirmar pedido', one that is out for delivery 'Alterar
  // pedido'.
  return presentes(
    exibePagarPrazo(pedido, pessoa) && botao('pagarPedido', 'Pagar', 'cash', true),
    confirma && botao('confirmarPedido', 'Confirmar pedido', 'checkmark', true),
    exibeEditar(pedido, pessoa) && botao('editar', 'Alterar pedido', 'create', !confirma),
    pode('produzir') && botao('produzirPedido', 'Produzir', 'restaurant'),
    pode('retirar') && botao('retirarPedido', 'Pronto para retirar', 'walk'),
    pode('entregar') && botao('entregarPedido', 'Entregar', 'home'),
    emitirNfce,
    cancelarNfce,
    pode('finalizar') && botao('finalizarPedido', 'Finalizar', 'logo-usd'),
    mensagem,
    rejeitar,
    pode('cancelar') && botao('cancelarEmpresa', 'Cancelar', 'close'),
    excluir,
  );
}

/** The next step, always in reach at the bottom of the screen. */
export function rodapeDoPedido(situacao: Situacao): Botao[] {
  const { pedido, pessoa, equipe, local, avaliado } = situacao;
  const pode = (movimento: NomeMovimento) => podeMover(pedido, movimento, pessoa);
  if (equipe) {
    // Several steps can be open at once: a confirmed delivery order gives 'Produzir' and
    // 'Entregar'. The decisions about the delivery come last and add nothing for an order that
    // needs none.
    return presentes(
      exibeConfirmarFooter(pedido, pessoa) && botao('confirmarPedido', 'Confirmar pedido'),
      pode('produzir') && botao('produzirPedido', 'Produzir'),
      pode('retirar') && botao('retirarPedido', 'Retirar'),
      pode('entregar') && botao('entregarPedido', 'Entregar'),
      exibeEntregue(pedido, pessoa) && botao('entregue', 'Pedido entregue'),
      exibeFinalizarFooter(pedido, pessoa) && pode('finalizar') && botao('finalizarPedido', 'Finalizar'),
      ...decisoesDaEntrega(situacao),
    );
  }
  // Somebody who is neither in the staff's view nor the customer gets no buttons.
  if (!ehCliente(pessoa)) return [];
  // Compared with false on purpose: undefined means not known yet, and a rating must not be
  // offered before it is known to be missing.
  const podeAvaliar = avaliado === false && !pessoa.anonimo;
  return presentes(
    exibeRepetir(pedido) && encerrado(pedido) && botao('repetirPedido', 'Repetir pedido'),
    podeAvaliar && exibeAvaliar(pedido, local, false) && botao('avaliar', 'Avaliar pedido', 'star'),
  );
}

/** Whoever is unsure about his order must not place it twice: until it has ended, its repetition keeps in the background. */
export function repeteEmAberto({ pedido, equipe }: Situacao): boolean {
  return !equipe && exibeRepetir(pedido) && !encerrado(pedido);
}

/** At the right of the title. */
export function cabecalhoDoPedido({ pedido, pessoa, local }: Situacao): Botao[] {
  // Both ways of changing lead to the action 'editar'; whether the cart or the counter editor
  // opens is decided when it is carried out.
  return presentes(
    exibeChat(pedido, pessoa, local) && botao('abrirChat', 'Enviar Mensagem', 'chatbubbles'),
    exibeEditarCliente(pedido, pessoa) && botao('editar', 'Editar', 'create'),
    exibeEditar(pedido, pessoa) && botao('editar', 'Alterar', 'create'),
  );
}

/**
 * Printing is left to the staff's view, whatever the guard says about the order.
 */
export function podeImprimir({ pedido, equipe, local }: Situacao): boolean {
  return equipe && exibeImprimir(pedido, local);
}

/** The customer still can think better of it. */
export function exibeCancelar({ pedido, pessoa }: Situacao): boolean {
  return podeMover(pedido, 'desistir', pessoa);
}

/**
 * Deciding takes the right to confirm. Too great a distance is looked at first, so if the district
 * is unknown as well, one button for accepting is offered instead of the two about the fee.
 * Accepting is the ordinary confirmation under another text.
 */
function decisoesDaEntrega({ pedido, pessoa }: Situacao): Botao[] {
  if (!podeMover(pedido, 'confirmar', pessoa)) return [];
  if (isDistanciaMaior(pedido)) return [botao('confirmarPedido', 'Aceitar pedido', 'checkmark')];
  if (!isSemBairro(pedido)) return [];
  return [
    botao('cadastrarBairroTaxa', 'Definir Taxa', 'create'),
    botao('definirTaxaGratis', 'Entrega Grátis', 'pricetag'),
  ];
}

function botao(acao: Acao, texto: string, icone?: string, destaque = false): Botao {
  return { acao, texto, icone, destaque };
}

/**
 * Lets callers write a condition and a button joined by &&. The conditions have to be real
 * booleans: the parameter type takes false, but not undefined or an empty string.
 */
function presentes(...botoes: (Botao | false)[]): Botao[] {
  return botoes.filter((umBotao) => umBotao !== false);
}
