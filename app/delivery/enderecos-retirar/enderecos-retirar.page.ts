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
import { avisarFalha } from '../../core/data/avisar-falha';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { EnderecoRetirar } from '../endereco-retirar';
import { RetirarService } from '../retirar.service';

addIcons({ addOutline, createOutline, trashOutline });

/** The places where customers fetch their orders. */
@Component({
  selector: 'page-enderecos-retirar',
  imports: [CabecalhoTela, IonContent, IonFab, IonFabButton, IonIcon, IonItem, IonLabel, IonList],
  templateUrl: './enderecos-retirar.page.html',
})
export class EnderecosRetirarPage {
  private readonly retirarService = inject(RetirarService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly lugares = toSignal(this.retirarService.listar().pipe(avisarFalha()));

  protected async abrir(): Promise<void> {
    await this.navegacao.abrir('EditEnderecoRetirarPage');
  }

  protected async abrirOpcoes({ id }: EnderecoRetirar): Promise<void> {
    const acao = await this.msgService.escolher('O que deseja fazer?', [
      { texto: 'Editar', valor: 'editar', icone: 'create-outline' },
      { texto: 'Excluir', valor: 'excluir', icone: 'trash-outline', destrutiva: true },
    ]);
    if (acao === 'editar') await this.navegacao.abrir('EditEnderecoRetirarPage', { id });
    if (acao === 'excluir') await this.excluir(id!);
  }

  private async excluir(id: string): Promise<void> {
    const aviso = 'Deseja realmente excluir? Esta ação é irreversível';
    if (!(await this.msgService.perguntar('Muito cuidado', aviso))) return;
    await this.acaoService.executar(async () => {
      await this.retirarService.excluir(id);
      this.msgService.exibirToast('Excluído com sucesso.');
    }, 'Falha ao excluir');
  }
}
