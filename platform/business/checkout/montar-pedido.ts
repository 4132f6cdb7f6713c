import { isDeepStrictEqual } from 'node:util';
import type { Produto } from '../../../app/catalog/produto';
import { sobrasDoPedido } from '../../../app/checkout/ajustar-pedido';
import { abaixoDoMinimoDeVenda, reducaoGuardada } from '../../../app/checkout/total-do-pedido';
import { novoEndereco, type Endereco } from '../../../app/core/business-document/endereco';
import type { Local } from '../../../app/core/business-document/local';
import { centavos, dinheiro } from '../../../app/core/dinheiro';
import { Recusa } from '../../../app/core/recusa';
import { diaEm, horaEm } from '../../../app/core/time/fuso';
import { mesmoLugar } from '../../../app/delivery/mesmo-endereco';
import type { EnderecoRetirar } from '../../../app/delivery/endereco-retirar';
import { unidadesResgatadas } from '../../../app/loyalty/recompensas';
import { novoPedido, TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { taxaDeConsumo } from '../../../app/orders/record/taxa-de-consumo';
import { trocoDoCliente } from '../../../app/orders/record/troco';
import { LIMITS } from '../../limits';
import type { Business } from '../business';
import { PeriodosDeVenda } from '../catalog/periodos-de-venda';
import { celularReal } from '../customers/celular';
import { clienteDoPedido } from '../customers/cliente-do-pedido';
import type { Stored } from '../frame/plain-values';
import { comALoja } from '../orders/com-a-loja';
import { Cobrancas, type Conta } from '../payment/cobrancas';
import { descontar } from './descontos';
import { lerDesejo, type Desejo } from './desejo';
import { horarioDoPedido } from './horario-do-pedido';
import { pedeOMesmo } from './linha-aceita';
import { LinhasDoCardapio } from './linhas-do-cardapio';
import { PagamentoEscolhido } from './pagamento-escolhido';
import { quemPede } from './quem-pede';
import { ficaRascunho, situacaoDoPedido } from './situacao-do-pedido';
import { TaxaDeEntrega } from './taxa-de-entrega';
import type { Linha } from './versoes-da-linha';
import type { Catalogo } from './versoes-recentes';

type Guardado = Stored<Pedido>;
type Parte = Partial<Guardado>;

const JA_PAGO = 'O pedido já foi pago e não pode mais ser alterado. Recomendamos que faça outro pedido.';

/**
 * Puts a customer's order together from what he wishes, the menu, his account, the hours of the business and what was
 * charged. It is the one place that knows what an order costs. For one order at one moment.
 */
export class MontarPedido {
  private readonly linhas: LinhasDoCardapio;
  private readonly taxa: TaxaDeEntrega;
  private readonly empresa: Stored<Local> | undefined;

  constructor(
    private readonly business: Pick<Business, 'adquirente' | 'clock' | 'documents' | 'memory'>,
    private readonly catalogo: Catalogo,
    private readonly id: string,
  ) {
    this.linhas = new LinhasDoCardapio(catalogo, business.clock.now());
    this.taxa = new TaxaDeEntrega(business, catalogo);
    this.empresa = catalogo.empresa();
  }

  /** The fields that follow from what the customer has sent. All others stay as they are `guardado`. */
  montar(uid: string, enviado: Guardado, guardado?: Guardado): Parte {
    const desejo = lerDesejo(enviado);
    // The staff's screens read all orders of a shift, also those that were called off.
    if (JSON.stringify(desejo).length > LIMITS.choicesOfOneOrder) {
      throw new Recusa('O pedido é grande demais. Encurte as observações ou faça dois pedidos.');
    }
    const conta = new Cobrancas(this.business).conta(this.catalogo.local, this.id);
    if (guardado && comALoja(guardado) && conta.pago) {
      if (mesmaConta(desejo, guardado)) return {};
      throw new Recusa(JA_PAGO);
    }
    const mudanca: Parte = { ...(!guardado && this.novo()), ...this.dados(uid, desejo, guardado) };
    const pedido = () => ({ ...guardado, ...mudanca }) as Guardado;
    const rascunho = ficaRascunho(desejo, guardado);
    // Once money was asked for a draft, it is judged like an order that is placed.
    const livre = rascunho && !conta.pago && !conta.aberto;
    const encomenda = livre
      ? this.rascunho(desejo, pedido())
      : this.encomenda(desejo, pedido(), aceitoComo(guardado, conta));
    Object.assign(mudanca, encomenda);
    const situacao = situacaoDoPedido(desejo, pedido(), conta, guardado);
    const pagamento = new PagamentoEscolhido(this.business, this.catalogo, guardado);
    Object.assign(mudanca, situacao, pagamento.montar(uid, desejo, situacao));
    if (!rascunho) {
      Object.assign(mudanca, sobrasDoPedido(pedido()));
      pagamento.exigirAceito(pedido());
    }
    return { ...mudanca, troco_do_cliente: trocoDoCliente(pedido()) };
  }

  /** What is charged for a draft: the order that it makes at this moment. */
  paraCobrar(rascunho: Guardado): Parte {
    return this.encomenda(lerDesejo(rascunho), rascunho);
  }

  /** Whoever comes to fetch it may stay to eat, and then pays for the service. */
  private novo(): Parte {
    // It has no times yet.
    return { ...(novoPedido() as Parte), valorAcrescimo: taxaDeConsumo(this.empresa?.config) };
  }

  /** Who orders, and what he tells the business. */
  private dados(uid: string, desejo: Desejo, guardado: Guardado | undefined): Parte {
    const { observacoes = null, qntPessoas = null, agendado = false } = desejo;
    const conta = clienteDoPedido(this.business.documents, this.catalogo.local, { uid });
    const cliente = quemPede(uid, desejo.cliente, conta, guardado?.cliente);
    const lugar = desejo.enderecoRetirar?.id;
    const escolhido = lugar && this.ler<EnderecoRetirar>(`enderecos_retirar/${lugar}`);
    const enderecoRetirar = escolhido ? { ...escolhido, id: lugar } : null;
    const fixos = { versao: 1, id: this.id, cliente_solicitou: true } as const;
    return { ...fixos, cliente, observacoes, qntPessoas, agendado, enderecoRetirar };
  }

  /** A draft is shown to nobody but its customer, so it may hold what cannot be ordered. */
  private rascunho(desejo: Desejo, dados: Guardado): Parte {
    const { endereco_entrega = null, valor_entrega = 0, st_entrega = null } = desejo;
    const { tipo = null, agendamento = null, cupomId = null, desc = null, valor_total } = desejo;
    const produtos = desejo.produtos.map((linha) => this.linhas.montarRascunho(linha));
    const entrega = { tipo, endereco_entrega, valor_entrega, st_entrega };
    const escolhas = { produtos, ...entrega, agendamento, cupomId, desc, valor_total } as Parte;
    const cupom = cupomId ? Math.max(reducaoGuardada({ ...dados, ...escolhas }), 0) : null;
    return { ...escolhas, cupom, ...this.previsao(escolhas.agendamento) };
  }

  /** What is made, when, where it goes, and what it costs. `aceito` is the order as it was last accepted. */
  private encomenda(desejo: Desejo, dados: Guardado, aceito?: Guardado): Parte {
    const { tipo, cupomId = null } = desejo;
    const agendamento = this.horario(desejo, aceito);
    const quando = { agendamento, ...this.previsao(agendamento) };
    // What was agreed was agreed for that day.
    const acordo = this.mesmoDia(agendamento, aceito?.agendamento) ? aceito : undefined;
    // What was to be fetched may have had a price that is not for deliveries.
    const aceitas = (acordo?.tipo === tipo && acordo?.produtos) || [];
    const produtos = this.linhas.montar(tipo, desejo.produtos, aceitas);
    // Some coupons are had once for each phone.
    const mesmoCelular = celularReal(dados.cliente?.celular) === celularReal(acordo?.cliente?.celular);
    const combinado = acordo && mesmaConta(desejo, acordo) && (!cupomId || mesmoCelular);
    const mudouDeHora = aceito && (agendamento ?? null) !== (aceito.agendamento ?? null);
    if (mudouDeHora || (agendamento && !combinado)) this.exigirVendaEm(agendamento?.inicio, produtos);
    // Neither the fee nor a coupon is asked for again.
    if (combinado) return { ...quando, produtos, ...this.lugarExato(desejo, acordo) };
    if (!produtos.length) throw new Recusa('Para fazer o pedido, é necessário ter escolhido os produtos.');
    const entrega = this.taxa.montar(desejo);
    const encomenda = { ...quando, tipo, produtos, ...entrega, cupomId };
    const pedido = { ...dados, ...encomenda, id: this.id };
    const descontos = descontar(this.business, this.catalogo, pedido, desejo);
    this.exigirMinimo({ ...pedido, ...descontos });
    return { ...encomenda, ...descontos };
  }

  /** Where exactly it is handed over. The way there is as long as it was. */
  private lugarExato({ tipo, endereco_entrega }: Desejo, aceito: Guardado): Parte | undefined {
    if (tipo !== TipoPedido.entregar) return undefined;
    const { distancia = null } = aceito.endereco_entrega ?? {};
    return { endereco_entrega: { ...novoEndereco(), ...endereco_entrega, distancia } as Endereco };
  }

  /** The slot that the order had stays its own. */
  private horario(desejo: Desejo, aceito: Guardado | undefined): Guardado['agendamento'] {
    const inicio = ({ agendado, agendamento }: Pick<Guardado, 'agendado' | 'agendamento'>) => {
      return (agendado && agendamento?.inicio.getTime()) || 0;
    };
    const mesmaHora = aceito && inicio(aceito) === inicio(desejo as Guardado);
    if (mesmaHora && aceito.tipo === desejo.tipo) return aceito.agendamento;
    return horarioDoPedido(this.business, this.catalogo, this.id, desejo);
  }

  private mesmoDia(...vagas: Guardado['agendamento'][]): boolean {
    const dias = vagas.map((vaga) => diaEm(vaga?.inicio ?? this.business.clock.now(), this.empresa?.timezone));
    return new Set(dias).size === 1;
  }

  private previsao(vaga: Guardado['agendamento']): Pick<Pedido, 'previsao'> {
    const hora = (momento: Date) => horaEm(momento, this.empresa?.timezone);
    return { previsao: vaga ? { min: hora(vaga.inicio), max: hora(vaga.termino) } : null };
  }

  /** Lunch has a price of its own, and nobody orders it for dinner. */
  private exigirVendaEm(momento = this.business.clock.now(), produtos: Linha[]): void {
    const { clock, documents } = this.business;
    const periodosEm = (quando: Date) => new PeriodosDeVenda(documents, this.catalogo.local, quando);
    const periodos = periodosEm(momento);
    // What the staff has switched on by hand is sold until the period changes.
    const agora = isDeepStrictEqual(periodos.emCurso, periodosEm(clock.now()).emCurso);
    const ligado = (id: string) => agora && this.ler<Produto>(`produtos/${id}`)?.on;
    const fora = produtos.find(({ produto: { id } }) => !ligado(id) && !periodos.vendem(id));
    if (fora) throw new Recusa(`${fora.produto.nome} não é vendido no horário escolhido. Escolha outro.`);
  }

  private exigirMinimo(pedido: Guardado): void {
    const minimo = this.empresa?.config?.valorMinimoVenda;
    const semMinimo = pedido.tipo !== TipoPedido.entregar || unidadesResgatadas(pedido.produtos);
    if (semMinimo || !abaixoDoMinimoDeVenda(pedido, minimo)) return;
    throw new Recusa(`Para fazer o pedido, é necessário comprar no mínimo ${dinheiro(minimo)}.`);
  }

  private ler<Tipo>(caminho: string): Stored<Tipo> | undefined {
    return this.business.documents.get<Tipo>(`locais/${this.catalogo.local}/${caminho}`);
  }
}

/** What the business has, or was paid for, stays as it was accepted. */
function aceitoComo(guardado: Guardado | undefined, { pago }: Conta): Guardado | undefined {
  const cobrado = pago > 0 && centavos(pago) === centavos(guardado?.valor_total);
  return comALoja(guardado) || cobrado ? guardado : undefined;
}

/** Whether the customer asks for what he has already, and for the same money. */
function mesmaConta(
  { tipo, cupomId, desc, valor_total, endereco_entrega, produtos }: Desejo,
  aceito: Guardado,
): boolean {
  return (
    tipo === aceito.tipo &&
    (cupomId ?? null) === (aceito.cupomId ?? null) &&
    centavos(desc) === centavos(aceito.desc) &&
    centavos(valor_total) === centavos(aceito.valor_total) &&
    (tipo !== TipoPedido.entregar || mesmoLugar(endereco_entrega as Endereco, aceito.endereco_entrega)) &&
    pedeOMesmo(produtos, aceito.produtos ?? [])
  );
}
