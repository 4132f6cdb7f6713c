/*
 * Shows the signed-in person as a signal fed by AuthService, so the template follows each change
 * of the account. Edits of data and addresses open screens of their own, while removing an address
 * and switching notifications are done here through the services. Deleting the account is handed
 * over whole to ExclusaoDaContaService.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { addOutline, pencilOutline } from 'ionicons/icons';
import type { Endereco } from '../../core/business-document/endereco';
import { EnderecoEscrito } from '../../core/business-document/endereco-escrito';
import { editar, excluir, MenuDaLinha } from '../../core/lists/menu-da-linha';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { dataLegivel } from '../../core/time/calendario';
import { EnderecosDoClienteService } from '../../delivery/enderecos-do-cliente.service';
import { mesmoEndereco } from '../../delivery/mesmo-endereco';
import { ehEquipe } from '../acesso';
import { AuthService } from '../auth.service';
import { RecebeMensagens } from '../recebe-mensagens';
import { UsuarioService } from '../usuario.service';
import { ExclusaoDaContaService } from './exclusao-da-conta.service';

// The template names its icons by text, so they have to be registered before it is drawn.
addIcons({ addOutline, pencilOutline });

type Aba = 'dados' | 'endereco';

/** The signed-in person's own data and addresses. */
@Component({
  selector: 'page-detail-usuario',
  imports: [
    EnderecoEscrito,
    CabecalhoTela,
    IonButton,
    IonContent,
    IonFab,
    IonFabButton,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    IonToggle,
    RecebeMensagens,
  ],
  templateUrl: './detail-usuario.page.html',
  styleUrl: './detail-usuario.page.scss',
})
export class DetailUsuarioPage {
  private readonly usuarioService = inject(UsuarioService);
  private readonly enderecosDoCliente = inject(EnderecosDoClienteService);
  private readonly exclusaoDaConta = inject(ExclusaoDaContaService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  protected readonly usuario = toSignal(inject(AuthService).usuario$);
  protected readonly equipe = computed(() => ehEquipe(this.usuario()));
  protected readonly opcao = signal<Aba>('dados');
  protected readonly legivel = dataLegivel;

  protected escolher(evento: CustomEvent<{ value?: string | number }>): void {
    // The cast checks nothing: the segment buttons in the template must carry exactly the values
    // of Aba.
    this.opcao.set(evento.detail.value as Aba);
  }

  protected editarDados(): Promise<void> {
    return this.navegacao.abrir('EditDadosPage');
  }

  protected adicionarEndereco(): Promise<void> {
    return this.navegacao.abrir('EditEnderecoPage');
  }

  protected async abrirMenu(endereco: Endereco, index: number): Promise<void> {
    // The editing screen gets a copy, so that typing there does not alter the address shown in
    // this list. The index tells it which entry is meant.
    await this.menuDaLinha.abrir(
      editar(() => this.navegacao.abrir('EditEnderecoPage', { endereco: { ...endereco }, index })),
      {
        ...excluir(() => this.excluirEndereco(endereco), 'Aviso', 'Deseja realmente excluir o endereço?'),
        feito: 'Endereço foi excluído com sucesso.',
        tituloDaFalha: 'Não foi possível excluir',
      },
    );
  }

  protected async alterarNotificacao(recebe: boolean): Promise<void> {
    const usuario = this.usuario();
    // A preference that was never set counts as off, so switching it to false writes nothing, and
    // neither does a repeat of the stored value.
    if (!usuario?.uid || recebe === Boolean(usuario.recebeNotificacao)) return;
    await this.acaoService.executar(async () => {
      // The write is awaited first: if it fails, the person neither leaves the screen nor reads
      // that it succeeded.
      await this.usuarioService.atualizarNotificacao(usuario.uid!, recebe);
      await this.navegacao.voltar();
      this.msgService.exibirToast('Atualizado com sucesso.');
    }, 'Não foi possível atualizar');
  }

  protected excluir(): Promise<void> {
    return this.exclusaoDaConta.excluir();
  }

  /**
   * Needs a signed-in person, as the assertion on usuario() does not check for one.
   */
  private excluirEndereco(endereco: Endereco): Promise<Endereco[]> {
    return this.enderecosDoCliente.alterar(this.usuario()!, (guardados) => {
      // The address is sought by its content in the list that alterar hands over, since positions
      // there may differ from those on the screen. Of two equal entries just the first goes. If
      // none matches, the position is -1, which no index equals, and the list stays whole.
      const posicao = guardados.findIndex((guardado) => mesmoEndereco(guardado, endereco));
      return guardados.filter((_, i) => i !== posicao);
    });
  }
}
