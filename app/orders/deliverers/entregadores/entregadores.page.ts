import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { BotaoCadastrar } from '../../../core/lists/botao-cadastrar';
import { LinhasDaLista } from '../../../core/lists/linhas-da-lista';
import { Lista } from '../../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../../core/lists/menu-da-linha';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import type { Entregador } from '../entregador';
import { EntregadorService } from '../entregador.service';

@Component({
  selector: 'page-entregadores',
  imports: [BotaoCadastrar, CabecalhoTela, IonContent, IonItem, IonLabel, LinhasDaLista],
  templateUrl: './entregadores.page.html',
})
export class EntregadoresPage {
  private readonly entregadorService = inject(EntregadorService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  protected readonly entregadores = new Lista(toSignal(this.entregadorService.listar().pipe(avisarFalha())));

  protected async abrir(id?: string): Promise<void> {
    await this.navegacao.abrirModal('EditEntregadorPage', { id });
  }

  protected async abrirMenu({ id, nome }: Entregador): Promise<void> {
    await this.menuDaLinha.abrir(
      editar(() => this.abrir(id)),
      excluir(() => this.entregadorService.excluir(id), 'Deseja realmente excluir?', nome),
    );
  }
}
