/*
 * Lists ratings and opens what can be done with each. The role decides twice: `buscarAvaliacoes`
 * picks the query by it, and `abrirOpcoes` gives the staff a menu but takes a customer straight to
 * his rating. For the staff, `filtro` drives the list: setting it starts a new query, and clearing
 * it brings back all ratings.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline, closeOutline, createOutline, eyeOutline, funnelOutline, trashOutline } from 'ionicons/icons';
import { startWith, switchMap } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { LocalService } from '../../core/business-document/local.service';
import { avisarFalha } from '../../core/data/avisar-falha';
import { Lista } from '../../core/lists/lista';
import { MenuDaLinha, type EntradaDoMenu } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { Avaliacao, FiltroAvaliacao } from '../avaliacao';
import { AvaliacaoService } from '../avaliacao.service';
import { CartaoAvaliacao } from '../cartao-avaliacao';

addIcons({ checkmarkOutline, closeOutline, createOutline, eyeOutline, funnelOutline, trashOutline });

/** The staff reads, answers and moderates all ratings; a customer finds his own. */
@Component({
  selector: 'page-avaliacoes',
  imports: [CartaoAvaliacao, IonButton, IonIcon, PARTES_DA_LISTA],
  templateUrl: './avaliacoes.page.html',
  styleUrl: './avaliacoes.page.scss',
})
export class AvaliacoesPage {
  private readonly authService = inject(AuthService);
  private readonly avaliacaoService = inject(AvaliacaoService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  protected readonly equipe = this.authService.isEquipe();
  protected readonly filtro = signal<FiltroAvaliacao | undefined>(undefined);
  private readonly local = toSignal(inject(LocalService).local$);
  /**
   * Follows the business document, and is false while that has not arrived or has no such setting.
   */
  protected readonly clientesLeem = computed(() => Boolean(this.local()?.config?.exibeAvaliacoesClientes));
  /**
   * A new filter ends the former query. Each query starts with undefined, so the results of the
   * old filter vanish while the new ones load.
   */
  private readonly avaliacoes = toSignal(
    toObservable(this.filtro).pipe(
      switchMap((filtro) => this.buscarAvaliacoes(filtro).pipe(startWith(undefined))),
      avisarFalha(),
    ),
  );
  protected readonly lista = new Lista(this.avaliacoes);

  protected async abrirFiltro(): Promise<void> {
    // If the modal closes without a result, the filter that was set before stays in force.
    const filtro = await this.navegacao.abrirModal<'FiltroAvaliacaoPage', FiltroAvaliacao>('FiltroAvaliacaoPage');
    if (filtro) this.filtro.set(filtro);
  }

  protected sairFiltro(): void {
    this.filtro.set(undefined);
  }

  protected async abrirOpcoes(avaliacao: Avaliacao): Promise<void> {
    const { id, idDoPedido, resposta } = avaliacao;
    // Customers leave here, so the entries below that answer, hide or delete are built for the
    // staff alone.
    if (!this.equipe) {
      return this.navegacao.abrir('AvaliacaoPage', { idDoPedido, avaliacaoId: id, isVisualizar: true });
    }
    // The entry for hiding appears only if customers can read ratings at all; otherwise it would
    // have no effect for them.
    await this.menuDaLinha.abrir(
      {
        texto: resposta ? 'Editar resposta' : 'Responder',
        icone: 'create-outline',
        abrir: () => this.navegacao.abrir('EditAvaliacaoPage', { idDaAvaliacao: id, idDoPedido }),
      },
      ...(this.clientesLeem() ? [this.mudarVisibilidade(avaliacao)] : []),
      {
        texto: 'Visualizar pedido',
        icone: 'eye-outline',
        abrir: () => this.navegacao.abrirModal('DetailPedidoPage', { id: idDoPedido }),
      },
      {
        texto: 'Excluir avaliação',
        icone: 'trash-outline',
        destrutiva: true,
        pergunta: { titulo: 'Cuidado', texto: 'Deseja realmente excluir a avaliação?' },
        // Passed as a function, so building the menu deletes nothing.
        gravar: () => this.avaliacaoService.excluir(id),
        feito: 'Excluiu com sucesso!',
        tituloDaFalha: { aviso: 'Não foi possível excluir a avaliação. Tente novamente mais tarde.' },
      },
    );
  }

  private mudarVisibilidade({ id, ocultar }: Avaliacao): EntradaDoMenu {
    return {
      texto: ocultar ? 'Mostrar para os clientes' : 'Ocultar para os clientes',
      icone: ocultar ? 'checkmark-outline' : 'close-outline',
      // A rating that was never hidden may lack `ocultar`; negating undefined or null gives true,
      // so the first use hides it. Just the id and this field are handed over.
      gravar: () => this.avaliacaoService.atualizar({ id, ocultar: !ocultar }),
      feito: 'Atualizado com sucesso!',
      tituloDaFalha: 'Falha ao salvar',
    };
  }

  private buscarAvaliacoes(filtro: FiltroAvaliacao | undefined) {
    // Must stay the first check, because the queries below return the ratings of all customers. It
    // ignores any filter and needs a signed-in user, whose `uid` is taken as set.
    if (!this.equipe) return this.avaliacaoService.buscarPorCliente(this.authService.uid!);
    if (!filtro) return this.avaliacaoService.buscarTodas();
    const { estrelas, dataInicial, dataFinal } = filtro;
    // Either date may be missing, which leaves that end of the period open.
    return this.avaliacaoService.buscarPorFiltro(estrelas, dataInicial, dataFinal);
  }
}
