/*
 * Shows customers the store badge, the WhatsApp button, the notice about orders and the privacy
 * policy. The notice is computed from the business and the shift held by `CaixaService`, while an
 * effect calls for the next opening time whenever the shift is not open. Taps go to `AcoesDoMenu`.
 */
import { Component, computed, effect, inject } from '@angular/core';
import { CaixaService } from '../../hours/caixa.service';
import { StatusHorario } from '../../hours/horario';
import { AcoesDoMenu } from './acoes-do-menu.service';
import { avisoDoMenu } from './aviso-do-menu';
import { SituacaoService } from './situacao.service';

/** Below the customer's entries: ways to the business, and whether it takes orders. */
@Component({
  selector: 'rodape-do-cliente',
  template: `
    <div class="selos">
      @if (!situacao.atual()?.instalado && situacao.loja(); as loja) {
        <button type="button" (click)="acoes.abrirLoja()">
          <img [src]="loja.selo" [alt]="loja.nome" width="135" height="40" />
        </button>
      }
      @if (situacao.local()?.whatsapp) {
        <button type="button" class="whatsapp" (click)="acoes.redirecionarWhatsApp()">
          <img src="assets/imgs/whatsapp-logo.png" alt="" width="24" height="24" />
          WhatsApp
        </button>
      }
    </div>
    <p>
      @for (linha of aviso(); track linha) {
        <span>{{ linha }}</span>
      }
    </p>
    <button type="button" class="privacidade" (click)="acoes.abrirPrivacidade()">Política de Privacidade</button>
  `,
  styleUrl: './rodape-do-cliente.scss',
})
export class RodapeDoCliente {
  private readonly caixaService = inject(CaixaService);

  protected readonly acoes = inject(AcoesDoMenu);
  protected readonly situacao = inject(SituacaoService);
  protected readonly aviso = computed(() => {
    const local = this.situacao.local();
    // Without a business there is nothing to say yet; an empty list leaves the paragraph without
    // lines rather than calling it closed.
    if (!local) return [];
    const { horario, proximoHrAbrir } = this.caixaService;
    // The business's time zone goes along so that the end of a pause is given in its local time.
    return avisoDoMenu(horario, proximoHrAbrir, this.caixaService.aceitaAgendar(local), local.timezone);
  });

  constructor() {
    effect(() => {
      // A missing shift has an undefined status, which differs from `aberto`, so it counts as not
      // open here. Until the business is loaded nothing is called.
      if (this.situacao.local() && this.caixaService.horario?.status !== StatusHorario.aberto)
        this.caixaService.proximoHorario();
    });
  }
}
