import { Component, DestroyRef, inject, input, signal, type AfterContentInit } from '@angular/core';
import { NgControl, type ControlValueAccessor } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { Overlays, mostrar } from '../../messages/overlays';
import { dataLegivel } from '../../time/calendario';

/** Ionic shows the error by its own classes, which it now and then writes anew after Angular's. */
const COM_ERRO = 'ion-invalid ion-touched ng-invalid ng-touched';

/** A field for a date, chosen in a small window. Its value is "1990-03-05", or "05-03" for a day of any year. */
@Component({
  selector: 'campo-data',
  imports: [IonInput],
  template: `
    <ion-input
      labelPlacement="stacked"
      fill="outline"
      readonly
      [class]="erro() ? COM_ERRO : ''"
      [label]="rotulo()"
      [placeholder]="exemplo()"
      [value]="legivel(valor())"
      [errorText]="erro()"
      (click)="escolher()"
      (keydown.enter)="escolher()"
    />
  `,
})
export class CampoData implements AfterContentInit, ControlValueAccessor {
  readonly rotulo = input.required<string>();
  readonly exemplo = input('');
  /** The latest date that can be chosen; without one, only day and month are asked. */
  readonly maximo = input<string>();
  /** The earliest one, where it is not a date of the past. */
  readonly minimo = input<string>();

  protected readonly valor = signal<string | null>(null);
  protected readonly erro = signal<string | undefined>(undefined);
  protected readonly legivel = dataLegivel;
  protected readonly COM_ERRO = COM_ERRO;

  private readonly overlays = inject(Overlays);
  private readonly controle = inject(NgControl);
  private readonly destroyRef = inject(DestroyRef);
  private mudou: (valor: string | null) => void = () => undefined;
  private tocou: () => void = () => undefined;

  constructor() {
    this.controle.valueAccessor = this;
  }

  /** Before that the field does not know its place in the form. */
  ngAfterContentInit(): void {
    const mudancas = this.controle.control!.events.subscribe(() => this.mostrarErro());
    this.destroyRef.onDestroy(() => mudancas.unsubscribe());
  }

  writeValue(valor: string | null): void {
    this.valor.set(valor);
  }

  registerOnChange(mudou: (valor: string | null) => void): void {
    this.mudou = mudou;
  }

  registerOnTouched(tocou: () => void): void {
    this.tocou = tocou;
  }

  protected async escolher(): Promise<void> {
    const [{ modais }, { EscolherData }] = await Promise.all([this.overlays.abrir(), import('./escolher-data')]);
    const janela = await modais.create({
      component: EscolherData,
      componentProps: { titulo: this.rotulo(), valor: this.valor(), minimo: this.minimo(), maximo: this.maximo() },
      cssClass: 'janela',
    });
    const { data } = await (await mostrar<string>(janela)).resposta;
    this.tocou();
    if (!data) return;
    this.valor.set(data);
    this.mudou(data);
  }

  private mostrarErro(): void {
    const { invalid, dirty, touched } = this.controle;
    this.erro.set(invalid && (dirty || touched) ? 'Campo obrigatório' : undefined);
  }
}
