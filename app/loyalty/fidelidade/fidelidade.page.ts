/*
 * Shows how far a customer has come in the loyalty programme. Whenever the customer or the
 * business emits, `situacao` asks the service again for the programme, and `programa` derives from
 * that pair one object with the progress, the texts and the next expiry. It is undefined until
 * both sources have emitted and while the programme is off. The page writes nothing itself;
 * `fazerAcesso` starts the sign-in and hands over the way back here.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { star, starOutline } from 'ionicons/icons';
import { combineLatest, map } from 'rxjs';
import { AcessoService } from '../../accounts/sign-in/acesso.service';
import { AuthService } from '../../accounts/auth.service';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { FidelidadeService } from '../fidelidade.service';
import {
  comoFunciona,
  dataPorExtenso,
  possuiTexto,
  txtFaltaPouco,
  txtNaoPossuiMinimo,
  txtPossuiMinimo,
  txtVencendo,
} from '../textos-da-fidelidade';
import { andamento } from './andamento';

addIcons({ star, starOutline });

/** Who needs more than this sees a bar and not a star for each. */
const MAIS_ESTRELAS = 20;

/** What the customer has collected in the loyalty programme, what is near, and how it works. */
@Component({
  selector: 'page-fidelidade',
  imports: [CabecalhoTela, IonButton, IonContent, IonIcon],
  templateUrl: './fidelidade.page.html',
  styleUrl: './fidelidade.page.scss',
})
export class FidelidadePage {
  /**
   * Its `fidelidade` is a plain getter and not a signal, so `situacao` listens to `local$` just to
   * know when to read it again.
   */
  private readonly fidelidadeService = inject(FidelidadeService);
  private readonly acessoService = inject(AcessoService);
  protected readonly navegacao = inject(NavegacaoService);

  /** Undefined while it is loading. */
  protected readonly situacao = toSignal(
    combineLatest([inject(AuthService).usuario$, inject(LocalService).local$]).pipe(
      map(([usuario]) => ({ usuario, fidelidade: this.fidelidadeService.fidelidade })),
      avisarFalha(),
    ),
  );

  /** The programme as it is for this person; undefined when it is off, or not for him. */
  protected readonly programa = computed(() => {
    // Before the first emission both are undefined, and the check below ends the computation.
    const { usuario, fidelidade } = this.situacao() ?? {};
    if (!fidelidade?.on) return undefined;
    // Without a customer the balance counts as 0, so a visitor still sees the goal and the texts.
    const caminho = andamento(fidelidade, usuario ?? null);
    const { usuarioScore, minParaGanhar, possuiMinimo } = caminho;
    const expiracao = this.fidelidadeService.buscarProdutosAcumuladosExpiracao(usuario ?? null);
    // With 8 of 10 collected, the progress is 80, the stars run from 1 to 10 and `txtFaltaPouco`
    // gets 2. A goal of 20 still has its stars, one of 21 has none.
    return {
      ...caminho,
      porProdutos: fidelidade.tipo === 'produto',
      pontosParaDesconto:
        minParaGanhar > MAIS_ESTRELAS ? undefined : Array.from({ length: minParaGanhar }, (_, i) => i + 1),
      possuiTexto: possuiTexto(fidelidade, usuarioScore),
      txtPossuiMinimo: txtPossuiMinimo(fidelidade, this.fidelidadeService.getValorDescDisponivel(usuario ?? null)),
      txtFaltaPouco: txtFaltaPouco(fidelidade, minParaGanhar - usuarioScore),
      txtNaoPossuiMinimo: txtNaoPossuiMinimo(fidelidade),
      comoFunciona: comoFunciona(fidelidade, possuiMinimo),
      vencendo: expiracao && {
        texto: txtVencendo(expiracao),
        data: dataPorExtenso(expiracao.dataExpiracaoProxima.toDate()),
      },
    };
  });

  /**
   * The callback names this page, so that whoever signs in from here can be brought back to it.
   */
  protected fazerAcesso(criarConta?: boolean): Promise<void> {
    const depois = () => this.navegacao.abrir('FidelidadePage');
    return this.acessoService.abrirAcesso({ criarConta, depois });
  }
}
