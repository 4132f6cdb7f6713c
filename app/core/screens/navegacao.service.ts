import {
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  signal,
  type Type,
} from '@angular/core';
import type { NomeTela, ParametrosDe } from '../../telas';
import { Overlays, mostrar } from '../messages/overlays';
import { MenuService } from './menu.service';

type Tela = Awaited<ReturnType<HTMLIonNavElement['getByIndex']>>;

export interface OpcoesDoModal {
  /** Style class, for a modal screen with a size or look of its own. */
  classe?: string;
  /** Closes by its own buttons only, not by a tap beside it. */
  fixo?: boolean;
  /** Closes only with a result, not even by the back button. */
  obrigatorio?: boolean;
  /** Called once it shows. */
  aoAbrir?: () => void;
  /** Shows without moving in, for what is opened many times in a row: whoever types ahead loses nothing. */
  imediato?: boolean;
}

/** The modal screen in which something stands. */
const MODAL = new InjectionToken<{ elemento?: HTMLIonModalElement }>('modal');

/** With this role a modal screen closes without being asked. */
const SEM_PERGUNTAR = 'fim';

/** Asked before the screen is left in which the element stands. */
interface Guarda {
  elemento: HTMLElement;
  podeSair: () => Promise<boolean>;
}

/** Screens on which nobody has the side menu yet. */
const SEM_MENU: NomeTela[] = ['BemvindoPage', 'LoginEmpresaPage'];

/** The one way to open a screen: on the navigation stack, or as a modal screen above it. */
@Injectable({ providedIn: 'root' })
export class NavegacaoService {
  /** The first screen has been chosen. Until then the menu's frame only holds its place. */
  readonly iniciado = signal(false);

  /** How often the customer was taken back to the menu, to go on choosing. */
  readonly voltasAoCardapio = signal(0);

  /**
   * The screen that was asked for last could not be loaded: the server is away, or has a newer version. Some browsers
   * remember that, and try again only on a new page.
   */
  readonly faltou = signal(false);

  /** Somebody waits for a screen. */
  readonly abrindo = signal(false);

  private pilha!: HTMLIonNavElement;
  private lugar: 'raiz' | 'acima' = 'raiz';
  private readonly titulo = signal<string | undefined>(undefined);

  /** Title of the screen that is open on the stack. */
  readonly tituloAberto = this.titulo.asReadonly();
  /** The screens that were opened so far. */
  private readonly nomes = new Map<unknown, NomeTela>();
  /** Screens that are being opened. */
  private readonly aCaminho = new Map<NomeTela, Promise<unknown>>();

  private readonly guardas = new Set<Guarda>();

  /** The last removal of a screen from beneath others. */
  private retirada?: Promise<void>;

  constructor(
    private readonly overlays: Overlays,
    private readonly menu: MenuService,
    private readonly injetor: EnvironmentInjector,
  ) {}

  /** The root hands over the element that holds the stack, and the screen that it shows at once. */
  async ligar(pilha: HTMLIonNavElement, primeira: Type<unknown>): Promise<void> {
    this.pilha = pilha;
    pilha.addEventListener('ionNavDidChange', () => void this.lerTitulo());
    await pilha.setRoot(primeira, undefined, { animated: false });
  }

  /** The class of a screen, also of one that is shown inside another. */
  classeDe!: (nome: NomeTela) => Promise<Type<unknown>>;

  /** The list of screens comes after the first one: it is long, and its screens import this service themselves. */
  conhecer(telas: (nome: NomeTela) => Promise<Type<unknown>>): void {
    this.classeDe = telas;
  }

  /** How one leaves the screen that is being created: by the side menu, one screen back, or by closing it. */
  get saida(): 'menu' | 'voltar' | 'fechar' {
    // Another screen may have been asked for in the same moment, so the last one asked for is not always this one.
    if (inject(MODAL, { optional: true })) return 'fechar';
    return this.lugar === 'raiz' ? 'menu' : 'voltar';
  }

  /**
   * What leaves the screen that is being created, however it was opened. A modal screen hands back the result, and
   * nothing else closes, whatever has opened above it.
   */
  saidaDaTela(): (resultado?: unknown) => Promise<void> {
    const modal = inject(MODAL, { optional: true });
    return async (resultado) => {
      await (modal ? modal.elemento?.dismiss(resultado) : this.voltar());
    };
  }

  /** Whoever wants to leave the screen that is being created, stays there when this says no. */
  antesDeSair(podeSair: () => Promise<boolean>): void {
    const guarda = { elemento: inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, podeSair };
    this.guardas.add(guarda);
    inject(DestroyRef).onDestroy(() => this.guardas.delete(guarda));
  }

  /** Replaces the whole stack by one screen. */
  async definirRaiz(nome: NomeTela): Promise<void> {
    const tela = await this.carregar(nome);
    const primeira = !this.iniciado();
    this.iniciado.set(true);
    this.menu.habilitado.set(!SEM_MENU.includes(nome));
    // The menu's frame is there already.
    if (primeira && (await this.pilha.getActive())?.component === tela) return;
    this.lugar = 'raiz';
    await this.pilha.setRoot(tela, undefined, { animated: false });
  }

  /** Closes every modal screen, so that the stack shows. */
  async fecharModais(): Promise<void> {
    const { modais } = await this.overlays.abrir();
    while (await modais.getTop()) await modais.dismiss(undefined, SEM_PERGUNTAR);
  }

  /** Back to the menu, where the customer left it. */
  async voltarAoCardapio(): Promise<void> {
    this.voltasAoCardapio.update((voltas) => voltas + 1);
    await this.fecharModais();
    const raiz = await this.pilha.getByIndex(0);
    if (raiz?.component === (await this.carregar('HomePage'))) await this.pilha.popToRoot();
    else await this.definirRaiz('HomePage');
  }

  async abrir<N extends NomeTela>(nome: N, parametros?: ParametrosDe<N>): Promise<void> {
    await this.umaVez(nome, async () => {
      const tela = await this.carregar(nome);
      this.lugar = 'acima';
      await this.pilha.push(tela, parametros);
    });
  }

  /** Opens a screen in place of the open one. The root always stays, so that there is a way back. */
  async trocar<N extends NomeTela>(nome: N, parametros?: ParametrosDe<N>): Promise<void> {
    const aberta = await this.pilha.getActive();
    if (!parametros && aberta?.component === (await this.carregar(nome))) return;
    await this.emLugarDaAberta(() => this.abrir(nome, parametros));
    // It may have led to the open one. Whoever goes back would find the same screen again.
    await this.remover(nome);
  }

  /** The same for a screen that somebody else opens. */
  async emLugarDaAberta(abrir: () => Promise<unknown>): Promise<void> {
    const aberta = await this.pilha.getActive();
    await abrir();
    // Who is quick may have gone back already, so it is looked for.
    await this.retirar((tela) => tela === aberta);
  }

  /** Takes a screen that is no longer needed out from beneath the open one. The root stays. */
  async remover(nome: NomeTela): Promise<void> {
    const aberta = await this.pilha.getActive();
    await this.retirar((tela) => tela !== aberta && this.nomes.get(tela?.component) === nome);
  }

  /** Takes the screen away, whether it is the open one or lies beneath. */
  async tirar(nome: NomeTela): Promise<void> {
    const aberta = await this.pilha.getActive();
    if (this.nomes.get(aberta?.component) === nome) await this.voltar();
    else await this.remover(nome);
  }

  /** Goes back one screen; false on the first one. */
  async voltar(): Promise<boolean> {
    if (!(await this.pilha.canGoBack())) return false;
    if (await this.podeSair((await this.pilha.getActive())?.element)) await this.pilha.pop();
    return true;
  }

  /** Opens a modal screen and waits for what it hands back; undefined when it was left without a result. */
  async abrirModal<N extends NomeTela, Resultado = undefined>(
    nome: N,
    parametros?: ParametrosDe<N>,
    opcoes: OpcoesDoModal = {},
  ): Promise<Resultado | undefined> {
    const aberto = await this.umaVez(nome, async () => {
      const modal = await this.criarModal(nome, parametros, opcoes);
      const mostrado = await mostrar<Resultado>(modal);
      nomear(modal);
      opcoes.aoAbrir?.();
      return mostrado;
    });
    return (await aberto?.resposta)?.data;
  }

  /**
   * Loads a screen that will probably be opened, so that it then shows at once. A failure is told when it matters: when
   * the screen is opened.
   */
  async adiantar(nome: NomeTela): Promise<void> {
    await Promise.allSettled([this.overlays.abrir(), this.classeDe(nome)]);
  }

  /** Whoever taps twice wants one: the second call only waits until the screen is open. */
  private async umaVez<T>(nome: NomeTela, abrir: () => Promise<T>): Promise<T | undefined> {
    if (this.aCaminho.has(nome)) {
      await this.aCaminho.get(nome);
      return undefined;
    }
    this.abrindo.set(true);
    const abertura = abrir().finally(() => {
      this.aCaminho.delete(nome);
      this.abrindo.set(this.aCaminho.size > 0);
    });
    this.aCaminho.set(nome, abertura);
    return abertura;
  }

  private async criarModal(
    nome: NomeTela,
    parametros: object | undefined,
    { classe, fixo, obrigatorio, imediato }: OpcoesDoModal,
  ): Promise<HTMLIonModalElement> {
    const [{ modais }, component] = await Promise.all([this.exigir(this.overlays.abrir()), this.carregar(nome)]);
    const modal: { elemento?: HTMLIonModalElement } = {};
    modal.elemento = await modais.create({
      component,
      injector: Injector.create({ providers: [{ provide: MODAL, useValue: modal }], parent: this.injetor }),
      componentProps: parametros,
      cssClass: classe,
      backdropDismiss: !fixo && !obrigatorio,
      animated: !imediato,
      canDismiss: async (resultado?: unknown, papel?: string) =>
        papel === SEM_PERGUNTAR || ((!obrigatorio || resultado !== undefined) && (await this.podeSair(modal.elemento))),
    });
    return modal.elemento;
  }

  /** Whether the person may leave a screen, or all of the stack. What he has typed there and not saved, he is asked about. */
  async podeSair(tela: HTMLElement | undefined = this.pilha): Promise<boolean> {
    for (const { elemento, podeSair } of this.guardas)
      if (tela?.contains(elemento) && !(await podeSair())) return false;
    return true;
  }

  /**
   * Takes out the highest such screen, unless it is the root. One after the other: a screen is taken out by its place,
   * and the one before may have moved it.
   */
  private async retirar(procurada: (tela: Tela) => boolean): Promise<void> {
    this.retirada = Promise.allSettled([this.retirada]).then(() => this.retirarAgora(procurada));
    await this.retirada;
  }

  private async retirarAgora(procurada: (tela: Tela) => boolean): Promise<void> {
    for (let i = (await this.pilha.getLength()) - 1; i > 0; i--) {
      if (procurada(await this.pilha.getByIndex(i))) {
        await this.pilha.removeIndex(i);
        return;
      }
    }
  }

  private async lerTitulo(): Promise<void> {
    const aberta = await this.pilha.getActive();
    this.titulo.set(aberta?.element?.querySelector('ion-title')?.textContent?.trim());
  }

  private async carregar(nome: NomeTela): Promise<Type<unknown>> {
    const tela = await this.exigir(this.classeDe(nome));
    this.nomes.set(tela, nome);
    return tela;
  }

  /** Waits for files that somebody's tap needs. */
  private async exigir<T>(arquivos: Promise<T>): Promise<T> {
    this.faltou.set(false);
    return arquivos.catch((erro: unknown) => {
      this.faltou.set(true);
      throw erro;
    });
  }
}

/** Screen readers announce a modal screen by its title. */
function nomear(modal: HTMLIonModalElement): void {
  const dialogo = modal.shadowRoot?.querySelector('[role="dialog"]');
  if (dialogo) dialogo.ariaLabel = modal.querySelector('ion-title')?.textContent ?? null;
}
