/*
 * Shows the customer part of the shared PedidoEmEdicao and keeps no copy of the order. What a
 * person types reaches the order through the form subscriptions there, and the computed values
 * here follow the order, the registered customer and the business settings. A picked suggestion is
 * handed to ClienteDaEdicao. Creation starts two independent tasks: reading the device position
 * and focusing the name field.
 */
import { afterNextRender, Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { AuthService } from '../../../../accounts/auth.service';
import type { Usuario } from '../../../../accounts/usuario';
import { Campo } from '../../../../core/forms/campo';
import { Mascara } from '../../../../core/forms/mascara';
import { SugestoesAoDigitar, type Sugestoes } from '../../../../customers/pesquisa-cliente/sugestoes-ao-digitar';
import { BuscaEndereco } from '../../../../delivery/busca-endereco/busca-endereco';
import { LocalizacaoDoAparelho } from '../../../../delivery/localizacao-do-aparelho';
import type { Posicao } from '../../../../delivery/maps/provedor-mapas';
import { ClienteDaEdicao } from '../cliente-da-edicao';
import { EnderecoDaEntrega } from '../endereco-da-entrega';
import { PedidoEmEdicao } from '../pedido-em-edicao';
import { linhasDoFormulario } from './textos-do-endereco';

/** A customer who is typed in, with the address of a delivery. */
@Component({
  selector: 'formulario-do-cliente',
  imports: [BuscaEndereco, Campo, IonButton, IonInput, Mascara, ReactiveFormsModule, SugestoesAoDigitar],
  providers: [LocalizacaoDoAparelho],
  templateUrl: './formulario-do-cliente.html',
  styleUrl: '../secao.scss',
})
export class FormularioDoCliente {
  readonly clientes = input<Usuario[]>([]);

  protected readonly edicao = inject(PedidoEmEdicao);
  protected readonly cliente = inject(ClienteDaEdicao);
  protected readonly endereco = inject(EnderecoDaEntrega);

  /** Where the device is, if it may tell. */
  protected readonly perto = signal<Posicao | undefined>(undefined);
  private readonly aparelho = inject(LocalizacaoDoAparelho);
  /**
   * Passes the signal itself, not its present value, so that a list arriving later is seen too.
   */
  protected readonly sugestoes: Sugestoes = {
    clientes: this.clientes,
    // A function, because the order object is replaced at every change: each call reads the
    // current one.
    atual: () => this.edicao.pedido()?.cliente,
    escolher: (cliente) => this.cliente.escolherCliente(cliente),
  };
  private readonly nome = viewChild.required<IonInput>('nome');
  private readonly gerencia = inject(AuthService).isGerencia();
  /** Whoever has an account earns by the orders that bear its name. */
  protected readonly nomeDaConta = computed(() => {
    // Both are needed: a customer with a uid but no name gives false, as does having no registered
    // customer.
    const { uid, nome } = this.edicao.cliente() ?? {};
    return Boolean(uid && nome) && !this.gerencia;
  });

  protected readonly exibeBusca = computed(() => Boolean(this.edicao.config()?.exibeCampoMapsEndereco));
  /** The fee does not depend on the neighbourhood, so that it is typed and not chosen from the table. */
  protected readonly digitaBairro = computed(() => this.edicao.taxaPorKm() || this.edicao.taxaUnica());
  /**
   * A street or a neighbourhood is enough. With only a complement typed, the list stays empty.
   */
  protected readonly linhas = computed(() => {
    const endereco = this.edicao.pedido()?.endereco_entrega;
    return endereco?.logradouro || endereco?.bairro ? linhasDoFormulario(endereco) : [];
  });

  constructor() {
    void this.lerPosicao();
    // The required view child exists only after rendering; reading it in the constructor would
    // throw.
    afterNextRender(() => void this.focarNome());
  }

  private async focarNome(): Promise<void> {
    // ion-input wraps the native field and hands it over asynchronously.
    const campo = await this.nome().getInputElement();
    campo.focus();
  }

  /**
   * Runs once. Without the search field the device is not asked, and `perto` stays undefined.
   */
  private async lerPosicao(): Promise<void> {
    if (this.exibeBusca()) this.perto.set(await this.aparelho.lerSePermitida());
  }
}
