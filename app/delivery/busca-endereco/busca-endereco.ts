import { Component, DestroyRef, ElementRef, inject, input, output, signal, type OnInit } from '@angular/core';
import type { InputCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { ambiente } from '../../core/ambiente';
import { MsgService } from '../../core/messages/msg.service';
import { LocalizacaoService } from '../localizacao.service';
import type { Lugar, Posicao, Previsao } from '../maps/provedor-mapas';
import { lerBusca } from './texto-da-busca';

const PAUSA_MS = 660;

/** Finds an address while it is typed, by its places or by its postal code. */
@Component({
  selector: 'busca-endereco',
  imports: [IonButton, IonInput, IonItem, IonLabel, IonList],
  templateUrl: './busca-endereco.html',
  styleUrl: './busca-endereco.scss',
  host: { '(document:click)': 'fecharSeFora($event)' },
})
export class BuscaEndereco implements OnInit {
  readonly rotulo = input.required<string>();
  readonly exemplo = input('Digite a Rua, Bairro e Cidade');
  /** Says that a postal code can be typed as well. */
  readonly exibeLegenda = input(false);
  /** Places around this position come first; else those around the business. */
  readonly perto = input<Posicao>();
  /** Searched for at once. */
  readonly inicial = input('');

  readonly lugar = output<Lugar>();
  readonly cep = output<string>();
  /** The person gave up; with the text typed so far. */
  readonly naoEncontrado = output<string>();

  /** What was typed, whatever was chosen since. */
  digitado = '';

  private readonly localizacaoService = inject(LocalizacaoService);
  private readonly msgService = inject(MsgService);
  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly comGoogle = Boolean(ambiente.location.google);
  protected readonly texto = signal('');
  /** Undefined until something was searched for. */
  protected readonly previsoes = signal<Previsao[] | undefined>(undefined);
  protected readonly aberta = signal(false);

  private escolhido = '';
  private pausa?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.pausa));
  }

  ngOnInit(): void {
    if (this.inicial()) this.pesquisar(this.inicial());
  }

  protected digitar({ detail }: InputCustomEvent): void {
    this.pesquisar(detail.value ?? '');
  }

  /** Brings back what was typed, and its places, in place of the address that was chosen. */
  protected retomar(): void {
    if (!this.texto()) return;
    if (this.texto() === this.digitado) this.aberta.set(this.previsoes() !== undefined);
    else this.pesquisar(this.digitado);
  }

  /** Whoever leaves the field goes on with the address that was chosen. */
  protected mostrarEscolhido(): void {
    if (this.escolhido) this.texto.set(this.escolhido);
  }

  protected async escolher({ place_id }: Previsao): Promise<void> {
    this.aberta.set(false);
    const lugar = await this.localizacaoService.buscarDetalhesDoLocal(place_id);
    if (!lugar) {
      this.msgService.exibirToast('Ocorreu um erro inesperado. Tente novamente mais tarde!');
      return;
    }
    this.escolhido = lugar.formatted_address;
    this.texto.set(this.escolhido);
    if (!lugar.geometry) return;
    this.lugar.emit(lugar);
    this.msgService.exibirToast('Confirme o endereço.');
  }

  protected desistir(): void {
    this.aberta.set(false);
    this.naoEncontrado.emit(this.digitado);
  }

  protected fecharSeFora({ target }: Event): void {
    if (!this.elemento.contains(target as Node)) this.aberta.set(false);
  }

  /** "Rua das Flores, 45 - Centro, Curitiba - PR" in two lines. */
  protected linhas({ description }: Previsao): string[] {
    const [rua, ...resto] = description.split('-');
    return [rua!.trim(), resto.join('').trim()];
  }

  private pesquisar(texto: string): void {
    clearTimeout(this.pausa);
    this.texto.set(texto);
    this.digitado = texto;
    const busca = lerBusca(texto);
    if (busca === 'cep') {
      this.aberta.set(false);
      // The address will be that of the code.
      this.escolhido = '';
      this.pausa = setTimeout(() => this.cep.emit(texto), PAUSA_MS);
    } else if (busca === 'nada') {
      // Whoever has searched before may still say that the address was not found.
      if (this.previsoes()) this.previsoes.set([]);
    } else {
      this.pausa = setTimeout(() => void this.prever(texto), PAUSA_MS);
    }
  }

  private async prever(texto: string): Promise<void> {
    const previsoes = await this.localizacaoService.buscarPrevisoesLugares(texto, this.perto());
    if (texto !== this.texto()) return;
    this.previsoes.set(previsoes);
    this.aberta.set(true);
  }
}
