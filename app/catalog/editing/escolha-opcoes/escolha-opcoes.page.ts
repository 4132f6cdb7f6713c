import { Component, computed, effect, inject, input, linkedSignal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { of, switchMap } from 'rxjs';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { Lista } from '../../../core/lists/lista';
import { Marcacao } from '../../../core/lists/marcacao';
import { PARTES_DA_LISTA } from '../../../core/lists/partes-da-lista';
import { MsgService } from '../../../core/messages/msg.service';
import { porNome } from '../../../core/por-nome';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { ItensAMarcar } from '../options/itens-a-marcar';
import { OpcoesProdutoService } from '../../opcoes-produto.service';
import { itensDo, type ItemOpcao, type OpcaoProduto, type Produto } from '../../produto';

addIcons({ addOutline });

/**
 * An option group for a product, with those of its items that the product offers: another group, or new items of one
 * that the product has. Hands back the product's own copy of it.
 */
@Component({
  selector: 'page-escolha-opcoes',
  imports: [BotaoSalvar, IonButton, IonIcon, ItensAMarcar, PARTES_DA_LISTA],
  templateUrl: './escolha-opcoes.page.html',
})
export class EscolhaOpcoesPage {
  /** Gets another group. */
  readonly produto = input<Pick<Produto, 'opcoes'>>();
  /** The group of a product whose items are to change. */
  readonly opcao = input<OpcaoProduto>();

  private readonly opcoesProdutoService = inject(OpcoesProdutoService);
  private readonly msgService = inject(MsgService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly sair = this.navegacao.saidaDaTela();

  protected readonly escolhida = linkedSignal(this.opcao);
  private readonly guardada = toSignal(
    toObservable(computed(() => this.escolhida()?.id)).pipe(
      switchMap((id) => (id ? this.opcoesProdutoService.buscarPorId(id) : of(undefined))),
      avisarFalha(),
    ),
  );
  /** As the group has them now, whatever the product's copy holds. */
  protected readonly itens = computed(() => this.guardada()?.itens ?? []);
  protected readonly marcacao = new Marcacao<ItemOpcao>(this.itens);

  private readonly grupos = toSignal(this.opcoesProdutoService.buscarTodos().pipe(avisarFalha()));
  private readonly oferecidos = computed(() => {
    const doProduto = this.produto()?.opcoes ?? [];
    const temSabores = doProduto.some(({ sabor }) => sabor);
    return this.grupos()
      ?.filter(({ id, sabor }) => !doProduto.some((outro) => outro.id === id) && !(sabor && temSabores))
      .toSorted(porNome);
  });
  protected readonly lista = new Lista(
    () => this.oferecidos(),
    (grupos, texto) => this.opcoesProdutoService.pesquisarOpcoesProduto(texto, grupos),
  );

  constructor() {
    effect(() => this.marcacao.marcar((this.opcao()?.itens ?? []).map(({ id }) => id)));
  }

  protected itensDe(opcao: OpcaoProduto): string {
    return itensDo(opcao)
      .map(({ nome }) => nome)
      .join(', ');
  }

  /** What was ticked in a group stays when only the group itself has changed. */
  protected exibirItens(grupo: OpcaoProduto): void {
    if (grupo.id !== this.escolhida()?.id) this.marcacao.marcar([]);
    this.escolhida.set(grupo);
  }

  /** The staff creates or changes a group without leaving the product. */
  protected async abrirEditOpcoes(): Promise<void> {
    const grupo = await this.navegacao.abrirModal<'EditOpcoesProdutoPage', OpcaoProduto>('EditOpcoesProdutoPage', {
      id: this.escolhida()?.id,
    });
    if (grupo?.id && grupo.nome) this.exibirItens(grupo);
  }

  protected async alterar(): Promise<void> {
    const opcao = this.escolhida()!;
    const itens = this.marcacao.marcados();
    if (!itens.length) {
      this.msgService.exibirToast('Escolha no mínimo 1 item.');
    } else if (itens.length < opcao.qnt && !opcao.permiteRepetirItem) {
      this.msgService.exibirToast('Marque mais itens, pois o limite para escolha não pode ser maior.');
    } else {
      await this.sair({ ...opcao, itens } satisfies OpcaoProduto);
    }
  }
}
