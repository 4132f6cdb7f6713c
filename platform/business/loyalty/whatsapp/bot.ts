/*
 * Turns one WhatsApp text into answers. It first reads the shop, the running conversation, the
 * customer and his last order, which the inner functions then share. Next it either settles an
 * open question about cancelling or maps the recognised intention to subject names, which `Fala`
 * sends. That question spans two messages: `perguntarSeCancela` stores the order's id in the
 * conversation, and `cancelar` acts on it if the next text begins with "sim".
 */
import type { Local } from '../../../../app/core/business-document/local';
import { diaEm } from '../../../../app/core/time/fuso';
import type { Cupom } from '../../../../app/customers/cupom';
import { expirou } from '../../../../app/customers/regras-do-cupom';
import { recebePedidos } from '../../../../app/hours/horario';
import { aindaDoCliente, efeitoDe } from '../../../../app/orders/movimentos';
import { StatusPedido, type Pedido } from '../../../../app/orders/record/pedido';
import type { Business } from '../../business';
import type { Stored } from '../../frame/plain-values';
import { ultimoTurno } from '../../hours/turno';
import { assuntoDoStatus } from './assunto-do-status';
import { clienteDe, pedidoDe, type Contato } from './contato';
import { Fala } from './fala';
import { intencaoDe, type Intencao } from './intencao';

/** Answers what a customer writes to the business's WhatsApp. False while its bot is switched off. */
export function responder(business: Business, contato: Contato, texto: string): boolean {
  const { documents } = business;
  const local = documents.get<Local>(`locais/${contato.local}`);
  const { ativadoBot, enviarLinkInicio } = local?.config?.whatsAppConfig ?? {};
  if (!ativadoBot) return false;
  const fala = new Fala(business);
  // Read before anything is noted, since `anotar` creates the record and a first message would
  // then no longer look like one. It is undefined again once twelve hours have passed in silence.
  const conversa = fala.conversa(contato);
  const cliente = clienteDe(documents, contato);
  const pedido = pedidoDe(documents, contato);
  const intencao = intencaoDe(texto);
  // The `true` marks these as replies to a question, so the menu link counts against its limit.
  const dizer = (...assuntos: string[]) => assuntos.forEach((assunto) => fala.dizer(contato, assunto, pedido, true));

  documents.together(() => {
    // The word boundary accepts "Sim, pode" but not "simples".
    if (conversa?.cancelar && /^\s*sim\b/i.test(texto)) return cancelar(conversa.cancelar);
    // Noting without `cancelar` drops the open question, so a "sim" two messages later cancels
    // nothing.
    fala.anotar(contato);
    if (!conversa) {
      dizer('Saudacao');
      if (enviarLinkInicio) dizer('FazerPedido');
      // `Saudacao` has already answered a bare greeting; going on would add `Cumprimento` to it.
      // "Oi, qual o horário?" is read as `horario` and does go on.
      if (intencao === 'cumprimentar') return undefined;
    }
    if (intencao === 'cancelar') return perguntarSeCancela();
    return dizer(...assuntosDe(intencao));
  });
  return true;

  function assuntosDe(procurada: Intencao | undefined): string[] {
    const semCadastro = cliente ? 'SemPedido' : 'SemUsuario';
    // Functions rather than values, so that only the chosen answer runs its queries.
    const respostas: Partial<Record<Intencao, () => string[]>> = {
      acompanhar: () => [situacao()],
      cupom: () => [temCupom() ? 'CupomDesconto' : promocao()],
      promocao: () => [promocao()],
      fidelidade: () => [local?.fidelidade?.on ? 'ExplicarFidelidade' : 'SemEntender'],
      horario: () => ['HorarioFuncionamento', aberto()],
      aberto: () => [aberto()],
      pagamento: () => ['FormasPagamento'],
      entrega: () => [local?.taxaPorKm?.isTaxaPorKm ? 'TaxaEntrega' : 'TaxaEntregaBairro'],
      endereco: () => ['EnderecoEmpresa'],
      atendente: () => ['FalarAtendente'],
      telefone: () => ['TelefoneEmpresa'],
      android: () => ['LinkAndroid'],
      iphone: () => ['LinkIphone'],
      aplicativo: () => {
        const { linkAndroid, linkIos } = local ?? {};
        return linkAndroid && linkIos ? ['LinkAndroid', 'LinkIphone'] : [linkIos ? 'LinkIphone' : 'LinkAndroid'];
      },
      cardapio: () => ['PerguntaCardapio'],
      ajuda: () => ['Ajuda'],
      pedir: () => [...(pedido ? [] : ['PrimeiroPedido']), 'FazerPedido'],
      agradecer: () => [pedido ? 'Agradecimento' : `Agradecimento${semCadastro}`],
      despedir: () => [pedido ? 'EncerrarConversa' : `EncerrarConversa${semCadastro}`],
      cumprimentar: () => ['Cumprimento'],
    };
    // Reached by a text without a known intention and by one that has no entry above.
    return (procurada && respostas[procurada]?.()) || ['SemEntender'];
  }

  /** Whoever misses an order that is over, or that nobody knows of, had better call. */
  function situacao(): string {
    // A finished order is left out because its subject asks for a rating. An order in `entregando`
    // gives `PedidoEntrega`, while a missing or unlisted status finds nothing and leads to the
    // telephone.
    const andando = pedido && pedido.status !== StatusPedido.finalizado && assuntoDoStatus[pedido.status ?? ''];
    return andando || 'TelefoneEmpresa';
  }

  function aberto(): string {
    return recebePedidos(ultimoTurno(documents, contato.local)) ? 'CaixaAberto' : 'CaixaFechado';
  }

  function promocao(): string {
    const where = { on: true, isPromocao: true };
    const tem = documents.find(`locais/${contato.local}/produtos`, { where, limit: 1 }).length;
    return tem ? 'PromocaoAtiva' : 'PromocaoInativa';
  }

  function temCupom(): boolean {
    // The day is taken in the shop's timezone, since a coupon's expiry is judged by date.
    const hoje = diaEm(business.clock.now(), local?.timezone);
    const ativos = documents.find<Cupom>(`locais/${contato.local}/cupons_desconto`, { where: { on: true } });
    return ativos.some((cupom) => !expirou(cupom, hoje));
  }

  function perguntarSeCancela(): void {
    if (!pedido) return dizer('RespostaCancelamentoSemPedido');
    if (!aindaDoCliente(semHoras(pedido))) return dizer('RespostaErroCancelamento');
    dizer('SolicitarCancelamento');
    // Must follow `dizer`, which rewrites the conversation without `cancelar` and would erase the
    // id.
    fala.anotar(contato, { cancelar: pedido.id });
  }

  /** The business may have confirmed it since he was asked. */
  function cancelar(id: string): void {
    const caminho = `locais/${contato.local}/pedidos/${id}`;
    // Fetched by the id he was asked about, since `pedido` may by now be a newer order.
    const guardado = documents.get<Pedido>(caminho);
    const pode = guardado && aindaDoCliente(semHoras(guardado));
    if (pode) documents.update(caminho, { ...efeitoDe('desistir', semHoras(guardado)) });
    // Closes the question here because `dizer` notes nothing when its subject is switched off or
    // was answered recently.
    fala.anotar(contato);
    dizer(pode ? 'RespostaCancelamentoOk' : 'RespostaErroCancelamento');
  }
}

/** The app's rules on the steps of an order look at none of its times. */
function semHoras(pedido: Stored<Pedido>): Pedido {
  return pedido as unknown as Pedido;
}
