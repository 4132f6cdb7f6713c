/*
 * Shows the staff that the signed-in person may see and opens the screens to add, change or remove
 * a member. The live member list and the signed-in user become signals, and the visible list is
 * computed from both, so a change in either refreshes it. Adding, editing and removing each pass
 * through `SenhaAdmService` with an action of their own.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AuthService } from '../../../accounts/auth.service';
import { SenhaAdmService } from '../../../accounts/senha-adm.service';
import { AcaoSenhaAdm } from '../../../core/business-document/local';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { Lista } from '../../../core/lists/lista';
import { editar, excluir, MenuDaLinha } from '../../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../../core/lists/partes-da-lista';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { EquipeService } from '../equipe.service';
import { membrosVisiveis } from '../membros-visiveis';

@Component({
  selector: 'page-usuarios',
  imports: [PARTES_DA_LISTA],
  templateUrl: './usuarios.page.html',
})
export class UsuariosPage {
  private readonly service = inject(EquipeService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  private readonly usuario = toSignal(inject(AuthService).usuario$);
  private readonly membros = toSignal(this.service.listar().pipe(avisarFalha()));
  /**
   * Stays undefined until the first members arrive, which keeps loading apart from an empty staff.
   * While the user is still unknown, `membrosVisiveis` hides the platform accounts.
   */
  protected readonly usuarios = new Lista(
    computed(() => this.membros() && membrosVisiveis(this.membros()!, this.usuario())),
  );

  /**
   * Opens the edit screen without a `uid`, which stands for a new member; the row menu passes one.
   */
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
        // Has to come after the spread, so that this check wins over a `permitir` that `excluir`
        // might bring along.
        permitir: () => this.senhaAdmService.permitir(excluirEquipe),
      },
    );
  }
}
