import { Injectable } from '@angular/core';
import { AuthService } from '../accounts/auth.service';
import type { DadosAnonimo } from '../accounts/dados-anonimo';
import type { Usuario } from '../accounts/usuario';
import { urlApi, urlIp } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import { comPrazo } from '../core/data/prazo';
import { NomeAdquirente, type CartaoDoPedido, type Pedido } from '../orders/record/pedido';
import type { Adquirente } from './adquirente';
import { AdquirenteService } from './adquirente.service';
import { mesmoCartao, pagamentoDoCartao, type Cartao, type CartaoNovo, type TipoCartao } from './cartao';
import { CodigosDeSeguranca } from './codigos-de-seguranca';
import { logoDaBandeira, logosDasBandeiras } from './logos-das-bandeiras';
import { MercadoPagoService } from './mercado-pago.service';

/** Kind of payment made in the app, as the back end names it. */
export type MetodoOnline = 'credito' | 'debito' | 'pix';

export interface RespostaDoPagamento {
  pago: boolean;
  /** Why the card was refused, for the customer. */
  mensagem?: string | null;
}

/** An answer whose `resultado` lacks the card says that the acquirer no longer holds it. */
export interface RespostaDoCartao {
  data?: { id?: string };
  resultado?: { cartao?: Cartao };
}

/** An acquirer takes a while; but whoever waits longer has lost the answer, and may ask again without paying twice. */
const PRAZO_DO_PAGAMENTO_MS = 60_000;
const PRAZO_DO_IP_MS = 3000;

/** Payments made in the app. The back end deals with the acquirers. */
@Injectable({ providedIn: 'root' })
export class PagamentoOnlineService {
  readonly bandeira = logoDaBandeira;
  readonly bandeiras = logosDasBandeiras;

  private readonly codigos = new CodigosDeSeguranca();

  constructor(
    private readonly http: Http,
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
    private readonly authService: AuthService,
    private readonly adquirenteService: AdquirenteService,
    private readonly mercadoPagoService: MercadoPagoService,
  ) {}

  /** Makes the customer known to the acquirer of that kind of payment; false when that is not possible. */
  async salvarUsuario({ metodoPagamento }: { metodoPagamento: MetodoOnline }): Promise<boolean> {
    const nome = this.adquirenteDe(metodoPagamento)?.nome;
    if (nome === NomeAdquirente.cielo) return true;
    const pagador = this.pagador;
    if (!pagador) return false;
    const campo = campoDoPagador(nome);
    if (campo && pagador[campo]) return true;
    const corpo = { localId: this.localId, metodoPagamento, usuarioAnonimo: this.anonimo };
    const resposta = await this.enviar<{ id?: string }>('usuario', corpo);
    if (!resposta.id) return false;
    if (campo) {
      pagador[campo] = resposta.id;
      if (this.authService.isAnonimo()) this.authService.salvarAnonimoLocalStorage(pagador);
    }
    return true;
  }

  /** Asks whether the acquirer still holds the card; null when there is nobody to ask. */
  async buscarCartao(cartao: { cartaoId: string; tipoCartao: TipoCartao }): Promise<RespostaDoCartao | null> {
    const { cartaoId, tipoCartao } = cartao;
    const usuarioId = tipoCartao === 'VOUCHER' ? undefined : this.idDoPagador(pagamentoDoCartao({ tipo: tipoCartao }));
    if (!usuarioId) return null;
    const busca = new URLSearchParams({ usuarioId, localId: this.localId, tipoCartao, cartaoId });
    const Authorization = await this.nuvem.identidade();
    return this.http.get(`${urlApi}/pagamento-online/cartao?${busca}`, { Authorization });
  }

  async salvarCartao({ cartao }: { cartao: CartaoNovo }): Promise<RespostaDoCartao> {
    const anonimo = this.anonimo;
    const corpo = { localId: this.localId, cartao, usuarioAnonimo: anonimo };
    const resposta = await this.enviar<RespostaDoCartao>('cartao', corpo);
    if (resposta.data?.id) this.salvarCVV(resposta.data.id, cartao.cvv);
    const salvo = resposta.resultado?.cartao;
    if (anonimo && salvo) {
      // The back end keeps a card once, too.
      const outros = (anonimo.cartoes ?? []).filter((cartao) => !mesmoCartao(cartao, salvo));
      this.authService.salvarAnonimoLocalStorage({ ...anonimo, cartoes: [...outros, salvo] });
    }
    return resposta;
  }

  /** Null when the acquirer does not know the customer, and so cannot be asked. */
  async removerCartao({ cartaoId, tipo }: { cartaoId: string; tipo: 'credito' | 'debito' }): Promise<unknown> {
    const usuarioId = this.idDoPagador(tipo);
    if (!usuarioId) return null;
    const caminho = [this.localId, usuarioId, cartaoId, tipo].join('/');
    return this.http.delete(`${urlApi}/pagamento-online/cartao/${caminho}`, await this.nuvem.identidade());
  }

  /**
   * Charges the order, as it is stored, to its card. Asked again after a lost answer, the back end charges nothing more
   * and says that it is paid.
   */
  async pagar({ pedido, cvv }: { pedido: Pedido; cvv?: string | null }): Promise<RespostaDoPagamento> {
    const cartao = pedido.cartaoPagamento!;
    const ipAddress = await this.buscarIp();
    const codigo = cvv || this.buscarCVV(cartao.id);
    // Brings the script that marks the device.
    const cardToken = codigo && (await this.criarToken(cartao, codigo));
    const resposta = await this.cobrar<RespostaDoPagamento>({
      localId: this.localId,
      pedidoId: pedido.id,
      metodoPagamento: pagamentoDoCartao(cartao),
      deviceId: lerDeviceId(),
      ipAddress,
      cvv: codigo,
      cardToken,
      usuarioAnonimo: this.anonimoComCartao(cartao),
    });
    if (resposta.pago && codigo) this.salvarCVV(cartao.id, codigo);
    return resposta;
  }

  /** Asks for a PIX code. The back end writes it on the order, and there also says when it was paid. */
  async gerarPix({ pedido }: { pedido: Pedido }): Promise<unknown> {
    return this.cobrar({
      localId: this.localId,
      pedidoId: pedido.id,
      metodoPagamento: 'pix',
      deviceId: lerDeviceId(),
      ipAddress: await this.buscarIp(),
      usuarioAnonimo: this.anonimo,
    });
  }

  async metodosPagamento(): Promise<unknown> {
    const Authorization = await this.nuvem.identidade();
    return this.http.get(`${urlApi}/pagamento-online/metodos-disponiveis/${this.localId}`, { Authorization });
  }

  buscarBandeiraCartao(numero: string): Promise<{ bandeira?: string }> {
    return this.enviar('bandeira-cartao', { numeroCartao: numero.replace(/\D/g, '') });
  }

  /** The card brands that are accepted. Visitors may ask, too. */
  buscarBandeiras(tipo: 'credito' | 'debito'): Promise<{ bandeiras: string[] }> {
    return this.http.get(`${urlApi}/pagamento-online/buscar-bandeiras/${this.localId}/${tipo}`);
  }

  /** Remembers the security code of a card until the app ends. */
  salvarCVV(cartaoId: string, cvv: string): void {
    this.codigos.guardar(this.authService.uid ?? '', cartaoId, cvv);
  }

  buscarCVV(cartaoId: string): string | undefined {
    return this.codigos.buscar(this.authService.uid ?? '', cartaoId);
  }

  private get localId(): string {
    return this.localService.local!.id!;
  }

  private get anonimo(): DadosAnonimo | undefined {
    return this.authService.getDadosAnonimo();
  }

  /** Who pays, with the names under which the acquirers know him. */
  private get pagador(): (Usuario & DadosAnonimo) | undefined {
    const pagador = this.authService.isAnonimo() ? this.anonimo : this.authService.usuario;
    return (pagador ?? undefined) as (Usuario & DadosAnonimo) | undefined;
  }

  private adquirenteDe(metodo: MetodoOnline): Adquirente | null {
    const { adquirenteCredito, adquirenteDebito, adquirentePix } = this.adquirenteService;
    return { credito: adquirenteCredito, debito: adquirenteDebito, pix: adquirentePix }[metodo];
  }

  private idDoPagador(metodo: MetodoOnline): string | null | undefined {
    const campo = campoDoPagador(this.adquirenteDe(metodo)?.nome);
    return campo && this.pagador?.[campo];
  }

  private anonimoComCartao({ id }: CartaoDoPedido): object | undefined {
    const anonimo = this.anonimo;
    if (!anonimo) return undefined;
    const { nome, celular, enderecos, cpf, cnpj, idMercadoPago, idPagarMe, cartoes } = anonimo;
    const cartaoPagamento = cartoes?.find((cartao) => cartao.id === id);
    return { nome, celular, enderecos, cpf, cnpj, idMercadoPago, idPagarMe, cartaoPagamento };
  }

  private async criarToken(cartao: CartaoDoPedido, cvv: string): Promise<string | undefined> {
    const { tipo, id, nome, dataVencimento } = cartao;
    const comToken = tipo !== 'VOUCHER' && this.adquirenteDe(pagamentoDoCartao(cartao))?.nome === 'MercadoPago';
    if (!comToken) return undefined;
    const [mes, ano] = (dataVencimento ?? '').split('/');
    const dados = { securityCode: cvv, cardExpirationMonth: mes, cardExpirationYear: ano, cardId: id };
    return (await this.mercadoPagoService.getToken({ ...dados, cardholderName: nome }))?.id;
  }

  private cobrar<T>(corpo: object): Promise<T> {
    return comPrazo(this.enviar<T>('pagar', corpo), PRAZO_DO_PAGAMENTO_MS);
  }

  private async enviar<T>(caminho: string, corpo: object): Promise<T> {
    return this.http.post(`${urlApi}/pagamento-online/${caminho}`, corpo, await this.nuvem.identidade());
  }

  /** It only helps the acquirer to recognise fraud, so nothing depends on it. */
  private async buscarIp(): Promise<string | undefined> {
    try {
      const { ip } = JSON.parse(await this.http.texto(urlIp, PRAZO_DO_IP_MS)) as { ip?: unknown };
      return typeof ip === 'string' && ip ? ip : undefined;
    } catch {
      return undefined;
    }
  }
}

/** Under which name of the customer the acquirer keeps him; Cielo does not. */
function campoDoPagador(nome: NomeAdquirente | undefined): 'idMercadoPago' | 'idPagarMe' | undefined {
  if (nome === NomeAdquirente.mercadoPago) return 'idMercadoPago';
  return nome === NomeAdquirente.pagarMe ? 'idPagarMe' : undefined;
}

/** The acquirer's script marks the device in a field of the page. */
function lerDeviceId(): string | undefined {
  return (globalThis.document?.getElementById('deviceId') as HTMLInputElement | null)?.value || undefined;
}
