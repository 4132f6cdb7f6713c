import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AuthService } from '../../accounts/auth.service';
import { LocalService } from '../../core/business-document/local.service';
import { insistir } from '../../core/data/insistir';
import { Aparelho } from '../../core/device/aparelho';
import { GenericService } from '../../core/generic.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { CaixaService } from '../../hours/caixa.service';
import { estaPausado, type Horario } from '../../hours/horario';
import { conviteDaFidelidade, type Convite } from '../../loyalty/convite';
import { FidelidadeService } from '../../loyalty/fidelidade.service';
import { avisoDaPausa } from './aviso-de-pausa';

/** Set while this device knows of a pause whose end it has not seen. */
const PAUSA = 'notifica-pausa';
/** When this device was last reminded of the loyalty programme. */
const CONVITE = 'dataPopUp';
const ENTRE_CONVITES_MS = 3 * 24 * 60 * 60 * 1000;
const DURACAO_MS = 8000;

/** What a customer is told when he opens the menu: the business's own app, pauses, and what his loyalty has earned. */
@Component({
  selector: 'avisos-da-home',
  templateUrl: './avisos-da-home.html',
  styleUrl: './avisos-da-home.scss',
})
export class AvisosDaHome {
  private readonly authService = inject(AuthService);
  private readonly aparelho = inject(Aparelho);
  private readonly localService = inject(LocalService);
  private readonly genericService = inject(GenericService);
  private readonly msgService = inject(MsgService);
  private readonly caixaService = inject(CaixaService);
  private readonly fidelidadeService = inject(FidelidadeService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly fim = inject(DestroyRef);

  /** The reminder that is on the screen, or was last. */
  protected readonly convite = signal<Convite | undefined>(undefined);
  protected readonly exibirPopUp = signal(false);
  /** Closes the last notice about a pause or its end. */
  private fecharAviso = () => {};
  private recebia = false;

  constructor() {
    void this.avisar();
  }

  protected fecharPopUpFidelidade(): void {
    this.exibirPopUp.set(false);
  }

  private async avisar(): Promise<void> {
    await this.authService.usuarioPronto();
    this.convidarParaBaixar();
    if (this.authService.isEquipe()) return;
    this.caixaService
      .aberto()
      .pipe(insistir(), takeUntilDestroyed(this.fim))
      .subscribe((turno) => this.avisarPausa(turno));
    this.exibirPopUpFidelidade();
  }

  private convidarParaBaixar(): void {
    const { linkAndroid, linkIos } = this.localService.local ?? {};
    const visitante = !this.authService.usuario && !this.aparelho.instalado;
    if (this.genericService.exibiuBaixarApp || !visitante || !(linkAndroid || linkIos)) return;
    this.genericService.exibiuBaixarApp = true;
    void this.navegacao.abrirModal('PopUpPage', {}, { classe: 'floating' });
  }

  private avisarPausa(turno: Horario | undefined): void {
    const jaSabe = localStorage.getItem(PAUSA);
    const fechou = this.recebia && !turno;
    this.recebia = Boolean(turno);
    if (estaPausado(turno)) {
      if (jaSabe) return;
      this.trocarAviso('Aviso de funcionamento', avisoDaPausa(turno!, this.localService.podeRetirar()));
      localStorage.setItem(PAUSA, 'true');
      return;
    }
    if (jaSabe === 'true') this.trocarAviso('Estamos de volta!', 'Já retornamos ao nosso funcionamento normal.');
    // Whoever still reads that the shop is back would find it closed.
    else if (fechou) this.fecharAviso();
    localStorage.removeItem(PAUSA);
  }

  private trocarAviso(titulo: string, texto: string): void {
    this.fecharAviso();
    this.fecharAviso = this.msgService.exibirAlert(titulo, texto);
  }

  private exibirPopUpFidelidade(): void {
    const { fidelidade } = this.localService.local ?? {};
    const ultimo = Date.parse(localStorage.getItem(CONVITE)?.replace(' ', 'T') ?? '');
    if (!fidelidade?.on || Date.now() - ultimo < ENTRE_CONVITES_MS) return;
    const { usuario } = this.authService;
    const saldo = usuario && {
      ...usuario,
      recompensas: this.fidelidadeService.getQntProdutosDisponivel(usuario),
      desconto: this.fidelidadeService.getValorDescDisponivel(usuario),
    };
    const convite = conviteDaFidelidade(fidelidade, this.fidelidadeService.tipoFidelidade, saldo ?? undefined);
    // Sweden writes dates as computers do.
    localStorage.setItem(CONVITE, new Date().toLocaleString('sv-SE'));
    if (!convite) return;
    this.convite.set(convite);
    // It slides in from where it was first drawn.
    setTimeout(() => this.exibirPopUp.set(true), 50);
    const prazo = setTimeout(() => this.fecharPopUpFidelidade(), DURACAO_MS);
    this.fim.onDestroy(() => clearTimeout(prazo));
  }
}
