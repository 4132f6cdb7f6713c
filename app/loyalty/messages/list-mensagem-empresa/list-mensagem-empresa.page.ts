/*
 * Shows the stored messages live, one group at a time, and opens a menu of actions for a chosen
 * one. A single subscription brings all messages into a signal, and the chosen group filters them
 * in memory, so a change of group needs no new query. The menu sends the staff on to the detail
 * page or the editor, or deletes the message through the service.
 */
import { Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { addIcons } from 'ionicons';
import {
  calendarOutline,
  createOutline,
  eyeOutline,
  mailOutline,
  peopleOutline,
  repeatOutline,
  settingsOutline,
} from 'ionicons/icons';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { Lista } from '../../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../../core/lists/partes-da-lista';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { dataHora } from '../../../core/time/data-hora';
import type { MensagemEmpresa } from '../mensagem-empresa';
import { MensagemEmpresaService } from '../mensagem-empresa.service';
import { tipoDeEnvio } from '../quando-enviar';

// Runs once when the module loads. Icons are registered under their names with hyphens too, so
// repeatOutline serves the 'repeat-outline' of the menu below.
addIcons({ calendarOutline, createOutline, eyeOutline, mailOutline, peopleOutline, repeatOutline, settingsOutline });

/** Every message that the business has written, by the way in which it is sent. */
@Component({
  selector: 'page-list-mensagem-empresa',
  imports: [IonIcon, IonSegment, IonSegmentButton, PARTES_DA_LISTA],
  templateUrl: './list-mensagem-empresa.page.html',
  styles: `
    .conteudo {
      white-space: pre-line;
    }

    ion-icon {
      margin-inline-end: 4px;
      vertical-align: -2px;
    }
  `,
})
export class ListMensagemEmpresaPage {
  private readonly mensagemEmpresaService = inject(MensagemEmpresaService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  /**
   * Holds one of the grupo values of tipoDeEnvio: 'padrao', 'agendadas' or 'imediato'. Any other
   * value would leave the list empty.
   */
  protected readonly opcao = signal('padrao');
  /**
   * Undefined until the first result arrives. It reads mensagemEmpresaService while the fields are
   * being set up, so it must stay below that field.
   */
  private readonly todas = toSignal(this.mensagemEmpresaService.buscarTodas().pipe(avisarFalha()));
  /**
   * Stays undefined, and not empty, while nothing has arrived. A message whose kind tipoDeEnvio
   * does not know has no group and so appears under none.
   */
  protected readonly mensagens = new Lista(() =>
    this.todas()?.filter(({ quandoEnviar }) => tipoDeEnvio(quandoEnviar)?.grupo === this.opcao()),
  );

  protected readonly dataHora = dataHora;
  protected readonly tipoDeEnvio = tipoDeEnvio;

  protected async mostrarOpcoes(mensagem: MensagemEmpresa): Promise<void> {
    // The copy lacks only the id, so the editor receives a resent message as one that is not
    // stored yet.
    const { id, ...copia } = mensagem;
    const abrirEditor = (aberta: typeof copia & { id?: string }) =>
      this.navegacao.abrir('EditMensagemEmpresaPage', { mensagem: aberta });
    const visualizar = () => this.navegacao.abrir('DetailMensagemEmpresaPage', { id });
    // Messages under 'padrao' go out again and again, so the stored one itself is edited. Those of
    // the other groups are sent once, so they are offered as a copy to send again.
    await this.menuDaLinha.abrir(
      { texto: 'Visualizar', icone: 'eye-outline', abrir: visualizar },
      this.opcao() === 'padrao'
        ? editar(() => abrirEditor(mensagem))
        : { texto: 'Reenviar', icone: 'repeat-outline', abrir: () => abrirEditor(copia) },
      {
        ...excluir(
          () => this.mensagemEmpresaService.excluir(id),
          'Deseja excluir esta mensagem?',
          'Não será possivel reverter esta ação.',
        ),
        feito: 'Mensagem excluída!',
      },
    );
  }
}
