import {
  createComponent,
  type ApplicationRef,
  type ComponentRef,
  type EnvironmentInjector,
  type Type,
} from '@angular/core';

/** What Ionic tells a screen, if it has a method of that name. */
const AVISOS = [
  'ionViewWillEnter',
  'ionViewDidEnter',
  'ionViewWillLeave',
  'ionViewDidLeave',
  'ionViewWillUnload',
] as const;

type Tela = Partial<Record<(typeof AVISOS)[number], () => void>>;

/**
 * Makes the elements of the navigation stack out of the screens' classes. Ionic has such a delegate too, but it comes
 * with all that forms need, which is much for a first screen without any.
 */
export class CriadorDeTelas {
  private readonly abertas = new WeakMap<HTMLElement, ComponentRef<Tela>>();

  constructor(
    private readonly app: ApplicationRef,
    private readonly environmentInjector: EnvironmentInjector,
  ) {}

  async attachViewToDom(
    pilha: HTMLElement,
    classe: Type<Tela>,
    parametros: Record<string, unknown> = {},
    estilos: string[] = [],
  ): Promise<HTMLElement> {
    const tela = createComponent(classe, { environmentInjector: this.environmentInjector });
    const elemento = tela.location.nativeElement as HTMLElement;
    for (const [nome, valor] of Object.entries(parametros)) tela.setInput(nome, valor);
    for (const aviso of AVISOS) {
      if (!tela.instance[aviso]) continue;
      elemento.addEventListener(aviso, () => {
        tela.instance[aviso]!();
        tela.changeDetectorRef.markForCheck();
      });
    }
    elemento.classList.add(...estilos);
    pilha.append(elemento);
    this.app.attachView(tela.hostView);
    // Before the first of those calls, the screen must have been through its own start.
    tela.changeDetectorRef.detectChanges();
    this.abertas.set(elemento, tela);
    return elemento;
  }

  async removeViewFromDom(_pilha: HTMLElement, elemento: HTMLElement): Promise<void> {
    this.abertas.get(elemento)?.destroy();
  }
}
