import { afterNextRender, Component, computed, DestroyRef, inject, input, signal, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { InputCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import type { Usuario } from '../../../../accounts/usuario';
import { Campo } from '../../../../core/forms/campo';
import { Mascara } from '../../../../core/forms/mascara';
import { PesquisaClientePage } from '../../../../customers/pesquisa-cliente/pesquisa-cliente.page';
import { BuscaEndereco } from '../../../../delivery/busca-endereco/busca-endereco';
import { LocalizacaoDoAparelho } from '../../../../delivery/edit-endereco/localizacao-do-aparelho';
import type { Posicao } from '../../../../delivery/mapas/provedor-mapas';
import { ClienteDaEdicao } from '../cliente-da-edicao';
import { EnderecoDaEntrega } from '../endereco-da-entrega';
import { PedidoEmEdicao } from '../pedido-em-edicao';
import { linhasDoFormulario } from './textos-do-endereco';

/** A tap on a suggestion comes after the field was left. */
const TEMPO_DO_TOQUE_MS = 500;

/** A customer who is typed in, with the address of a delivery. */
@Component({
  selector: 'formulario-do-cliente',
  imports: [BuscaEndereco, Campo, IonButton, IonInput, Mascara, PesquisaClientePage, ReactiveFormsModule],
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
  /** The field below which customers are suggested. */
  protected readonly opcaoPesquisa = signal<'nome' | 'celular' | undefined>(undefined);
  private readonly aparelho = inject(LocalizacaoDoAparelho);
  private readonly pesquisa = viewChild(PesquisaClientePage);
  private readonly nome = viewChild.required<IonInput>('nome');
  private fechamento?: ReturnType<typeof setTimeout>;

  /** A customer of the register is being changed. */
  protected readonly editaCliente = computed(() => Boolean(this.edicao.cliente()?.uid || this.edicao.cliente()?.id));
  protected readonly exibeBusca = computed(() => Boolean(this.edicao.config()?.exibeCampoMapsEndereco));
  protected readonly linhas = computed(() => {
    const endereco = this.edicao.pedido()?.endereco_entrega;
    return endereco?.logradouro || endereco?.bairro ? linhasDoFormulario(endereco) : [];
  });

  constructor() {
    void this.lerPosicao();
    afterNextRender(() => void this.focarNome());
    inject(DestroyRef).onDestroy(() => clearTimeout(this.fechamento));
  }

  protected pesquisarPorTermo({ detail }: InputCustomEvent, campo: 'nome' | 'celular'): void {
    clearTimeout(this.fechamento);
    this.opcaoPesquisa.set(campo);
    // The list for this field may only just be coming.
    setTimeout(() => this.pesquisa()?.procurarClientePorTermo(detail.value, this.edicao.pedido()?.cliente));
  }

  protected fecharPesquisa(): void {
    clearTimeout(this.fechamento);
    this.fechamento = setTimeout(() => this.opcaoPesquisa.set(undefined), TEMPO_DO_TOQUE_MS);
  }

  private async focarNome(): Promise<void> {
    const campo = await this.nome().getInputElement();
    campo.focus();
  }

  private async lerPosicao(): Promise<void> {
    if (this.exibeBusca()) this.perto.set(await this.aparelho.lerSePermitida());
  }
}
