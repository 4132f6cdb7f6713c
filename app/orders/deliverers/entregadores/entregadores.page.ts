import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { addOutline, createOutline, trashOutline } from 'ionicons/icons';
import { AcaoService } from '../../../core/messages/acao.service';
import { avisarFalha } from '../../../core/messages/avisar-falha';
import { MsgService } from '../../../core/messages/msg.service';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { Entregador } from '../entregador';
import { EntregadorService } from '../entregador.service';

addIcons({ addOutline, createOutline, trashOutline });

@Component({
  selector: 'page-entregadores',
  imports: [CabecalhoTela, IonContent, IonFab, IonFabButton, IonIcon, IonItem, IonLabel, IonList],
  templateUrl: './entregadores.page.html',
})
export class EntregadoresPage {
  private readonly entregadorService = inject(EntregadorService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly entregadores = toSignal(this.entregadorService.listar().pipe(avisarFalha()));

  protected async cadastrar(): Promise<void> {
    await this.navegacao.abrirModal('EditEntregadorPage');
  }

  protected async abrirOpcoes(entregador: Entregador): Promise<void> {
    const acao = await this.msgService.escolher('O que deseja fazer?', [
      { texto: 'Editar', valor: 'editar', icone: 'create-outline' },
      { texto: 'Excluir', valor: 'excluir', icone: 'trash-outline', destrutiva: true },
    ]);
    if (acao === 'editar') await this.navegacao.abrirModal('EditEntregadorPage', { id: entregador.id });
    if (acao === 'excluir') await this.excluir(entregador);
  }

  private async excluir({ id, nome }: Entregador): Promise<void> {
    if (!(await this.msgService.perguntar('Deseja realmente excluir?', nome))) return;
    await this.acaoService.executar(async () => {
      await this.entregadorService.excluir(id);
      this.msgService.exibirToast('Excluído com sucesso.');
    }, 'Falha ao excluir');
  }
}
