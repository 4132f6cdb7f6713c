import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { BotaoCadastrar } from '../../core/lists/botao-cadastrar';
import { LinhasDaLista } from '../../core/lists/linhas-da-lista';
import { Lista } from '../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../core/lists/menu-da-linha';
import { avisarFalha } from '../../core/data/avisar-falha';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { EnderecoRetirar } from '../endereco-retirar';
import { RetirarService } from '../retirar.service';

/** The places where customers fetch their orders. */
@Component({
  selector: 'page-enderecos-retirar',
  imports: [BotaoCadastrar, CabecalhoTela, IonContent, IonItem, IonLabel, LinhasDaLista],
  templateUrl: './enderecos-retirar.page.html',
})
export class EnderecosRetirarPage {
  private readonly retirarService = inject(RetirarService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  protected readonly lugares = new Lista(toSignal(this.retirarService.listar().pipe(avisarFalha())));

  protected async abrir(id?: string): Promise<void> {
    await this.navegacao.abrir('EditEnderecoRetirarPage', { id });
  }

  protected async abrirMenu({ id }: EnderecoRetirar): Promise<void> {
    const aviso = 'Deseja realmente excluir? Esta ação é irreversível';
    await this.menuDaLinha.abrir(
      editar(() => this.abrir(id)),
      excluir(() => this.retirarService.excluir(id), 'Muito cuidado', aviso),
    );
  }
}
