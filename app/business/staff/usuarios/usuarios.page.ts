import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { AuthService } from '../../../accounts/auth.service';
import { SenhaAdmService } from '../../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../../core/business-document/local';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { BotaoCadastrar } from '../../../core/lists/botao-cadastrar';
import { LinhasDaLista } from '../../../core/lists/linhas-da-lista';
import { Lista } from '../../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../../core/lists/menu-da-linha';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { EquipeService } from '../equipe.service';
import { membrosVisiveis } from '../membros-visiveis';

@Component({
  selector: 'page-usuarios',
  imports: [BotaoCadastrar, CabecalhoTela, IonContent, IonItem, IonLabel, LinhasDaLista],
  templateUrl: './usuarios.page.html',
})
export class UsuariosPage {
  private readonly service = inject(EquipeService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  private readonly usuario = toSignal(inject(AuthService).usuario$);
  private readonly membros = toSignal(this.service.listar().pipe(avisarFalha()));
  protected readonly usuarios = new Lista(
    computed(() => this.membros() && membrosVisiveis(this.membros()!, this.usuario())),
  );

  protected async abrir(): Promise<void> {
    await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.cadastrarEquipe, () => this.navegacao.abrir('EditUsuarioPage'));
  }

  protected async abrirOpcoes(uid: string): Promise<void> {
    const { editarEquipe, excluirEquipe } = AcaoSenhaAdm;
    await this.menuDaLinha.abrir(
      editar(() =>
        this.senhaAdmService.comSenhaAdm(editarEquipe, () => this.navegacao.abrir('EditUsuarioPage', { uid })),
      ),
      {
        ...excluir(() => this.service.excluir(uid), 'Cuidado', 'Deseja excluir o usuário?'),
        permitir: () => this.senhaAdmService.permitir(excluirEquipe),
      },
    );
  }
}
