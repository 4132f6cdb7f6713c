/*
 * Edits the WhatsApp settings of the business and lists the bot's subjects by kind. The settings
 * follow the business's document into a form and are stored when the person saves. Switching a
 * subject on or off is stored by itself, apart from that form. Opening the page also starts
 * storing the default subjects that the business lacks.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { agrupar } from '../../../core/agrupar';
import { novaWhatsAppConfig } from '../../../core/business-document/config-local';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { criarChave } from '../../../core/forms/chave';
import { PARTES_DO_EDITOR } from '../../../core/forms/partes-do-editor';
import { Salvamento } from '../../../core/forms/salvamento';
import { seguirLocal } from '../../../core/forms/seguir-local';
import { AcaoService } from '../../../core/messages/acao.service';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { AssuntoBot } from '../assunto-bot';
import { BotWhatsappService } from '../bot-whatsapp.service';

/** What the business's WhatsApp does by itself: the notices of orders, and the bot with its subjects. */
@Component({
  selector: 'page-whatsapp-config',
  imports: [IonButton, IonToggle, PARTES_DO_EDITOR],
  templateUrl: './whatsapp-config.page.html',
  styleUrl: './whatsapp-config.page.scss',
})
export class WhatsappConfigPage {
  private readonly localService = inject(LocalService);
  private readonly botWhatsappService = inject(BotWhatsappService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  /**
   * The names must match the fields of whatsAppConfig, because saving spreads the form's values
   * straight into it.
   */
  protected readonly form = new FormGroup({
    ativadoBot: criarChave(),
    ativadoNotificar: criarChave(),
    notificarAppNativo: criarChave(),
    enviarLinkInicio: criarChave(),
    enviarMsgPerdidos: criarChave(),
    notificarSemUID: criarChave(),
    enviarDicaLink: criarChave(),
    limiteEnvioCardapio: new FormControl<number | null>(null),
  });
  private readonly salvamento = new Salvamento(this.form, {
    feito: 'Atualizado com sucesso!',
    tituloDaFalha: 'Erro inesperado',
    falha: 'Houve um problema ao salvar os dados do Bot. Solicite suporte!',
  });
  /**
   * Is undefined until the first list arrives, which the groups below treat as no subjects.
   */
  private readonly assuntosBot = toSignal(this.botWhatsappService.listarBot().pipe(avisarFalha()));
  /** Each kind with its subjects, in the order of their first ones. */
  protected readonly grupos = computed(() => [...agrupar(this.assuntosBot() ?? [], ({ tipo }) => tipo)]);

  constructor() {
    // A business without settings of its own starts from the new ones.
    seguirLocal(this.form, ({ config }) => config?.whatsAppConfig ?? novaWhatsAppConfig());
    const { limiteEnvioCardapio: limite } = this.form.controls;
    limite.valueChanges.subscribe((valor) => {
      // Null may stay, so that the field can be emptied while typing; 0 becomes 1. Setting the
      // value calls this listener again, but 1 passes the check and it ends there.
      if (valor !== null && valor < 1) limite.setValue(1);
    });
    // Those that are missing come the next time.
    const errorHandlerService = inject(ErrorHandlerService);
    // Nothing waits for it: the page can be used meanwhile, and a failure is only recorded.
    this.botWhatsappService.prepararBot().catch((erro) => errorHandlerService.registrarErro(erro));
  }

  protected async atualizarConfig(): Promise<void> {
    const { id, config } = this.localService;
    const { limiteEnvioCardapio, ...chaves } = this.form.getRawValue();
    // The stored settings come first, so fields that the form does not show are kept and those it
    // shows win. A limit left empty is stored as 1.
    await this.salvamento.salvar(() =>
      this.localService.atualizarWhatsAppConfig(id, {
        ...config?.whatsAppConfig,
        ...chaves,
        limiteEnvioCardapio: limiteEnvioCardapio ?? 1,
      }),
    );
  }

  protected async atualizarStatusAssunto(evento: ToggleCustomEvent, assunto: AssuntoBot): Promise<void> {
    // The subject still holds its former state, so the new one from the switch is laid over it.
    await this.acaoService.alternar(evento, (ativado) =>
      this.botWhatsappService.atualizarStatusAssuntoBot({ ...assunto, ativado }),
    );
  }

  protected async abrirBot({ id }: AssuntoBot): Promise<void> {
    // The document id is enough, as the editor finds both the subject and its answers by it.
    await this.navegacao.abrirModal('BotWhatsappPage', { id });
  }
}
