/*
 * Lists the categories of the menu and lets the staff reorder, switch on or off, configure and
 * delete them. The stored list arrives as a signal that feeds both the list on screen and a
 * working copy of the order, which is written back when the staff saves it. The other actions
 * start from the menu of a row and go through services that ask, run and report. Activation is the
 * longest path: it checks for products, asks, activates, and then counts the products that stayed
 * off.
 */
import { Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  checkmarkCircleOutline,
  closeOutline,
  documentTextOutline,
  pauseCircleOutline,
  printOutline,
  swapVerticalOutline,
} from 'ionicons/icons';
import { debounceTime, firstValueFrom, map } from 'rxjs';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { emOrdem } from '../../../core/lists/em-ordem';
import { LinhasEmOrdem } from '../../../core/lists/linhas-em-ordem';
import { Lista } from '../../../core/lists/lista';
import { editar, excluir, MenuDaLinha, type EntradaDoMenu } from '../../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../../core/lists/partes-da-lista';
import { AcaoService } from '../../../core/messages/acao.service';
import { perguntarAoSair } from '../../../core/forms/perguntar-ao-sair';
import { MsgService } from '../../../core/messages/msg.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { Recusa } from '../../../core/recusa';
import { PrintService } from '../../../printing/print.service';
import { AtivacaoService } from '../../ativacao.service';
import { StatusCategoria, type Categoria } from '../../categoria';
import { CategoriaService } from '../../categoria.service';
import { ProdutoService } from '../../produto.service';

addIcons({
  checkmarkCircleOutline,
  closeOutline,
  documentTextOutline,
  pauseCircleOutline,
  printOutline,
  swapVerticalOutline,
});

/**
 * How long the product list has to be quiet before contarDesativados takes it as settled.
 */
const PRODUTOS_VOLTAM_MS = 1000;
const FALHA = 'Ocorreu um erro inesperado. Tente novamente!';

/** The sections of the menu, in the order in which customers see them. */
@Component({
  selector: 'page-categorias',
  imports: [BotaoSalvar, IonButton, IonIcon, LinhasEmOrdem, PARTES_DA_LISTA],
  templateUrl: './categorias.page.html',
})
export class CategoriasPage {
  private readonly categoriaService = inject(CategoriaService);
  private readonly produtoService = inject(ProdutoService);
  private readonly localService = inject(LocalService);
  private readonly printService = inject(PrintService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly ativacaoService = inject(AtivacaoService);

  /**
   * Undefined until the first list arrives, which is why salvarOrdem falls back to an empty array.
   * Sorting happens here, so the list and the working order start from the same sequence.
   */
  private readonly guardadas = toSignal(
    this.categoriaService.buscarTodos().pipe(
      map((categorias) => this.categoriaService.ordenarCategorias(categorias)),
      avisarFalha(),
    ),
  );
  protected readonly categorias = new Lista(this.guardadas);

  protected readonly ordenando = signal(false);
  protected readonly ordem = emOrdem(this.guardadas);
  protected readonly nome = ({ descricao }: Categoria): string => descricao;

  constructor() {
    // Compares references, not contents. ordenar puts the stored array itself into ordem, so
    // leaving without having moved anything raises no question.
    perguntarAoSair(() => this.ordenando() && this.ordem() !== this.guardadas());
  }

  protected subcategorias({ subcategorias }: Partial<Categoria>): string {
    return (subcategorias ?? []).map(({ nome }) => nome).join(', ');
  }

  protected async cadastrar(): Promise<void> {
    await this.navegacao.abrir('EditCategoriaPage');
  }

  protected ordenar(): void {
    // Drops any order left from an earlier attempt and starts from the stored one, before the
    // ordering mode is switched on.
    this.ordem.set(this.guardadas());
    this.ordenando.set(true);
  }

  protected async salvarOrdem(): Promise<void> {
    const guardar = () => this.categoriaService.guardarOrdem(this.ordem() ?? []);
    // After a failure the ordering mode stays on and ordem keeps its value, so the staff can try
    // again without sorting anew.
    if (!(await this.acaoService.executar(guardar, 'Falha ao ordenar'))) return;
    this.ordenando.set(false);
    this.msgService.exibirToast('As categorias foram ordenadas com sucesso.');
  }

  protected async abrirOpcoes(categoria: Categoria): Promise<void> {
    const { id } = categoria;
    // The entries depend on the state of the category when the menu opens: an active one can be
    // switched off, one with another status can be switched on.
    await this.menuDaLinha.abrirCom(
      { titulo: 'Escolha uma opção', subtitulo: categoria.descricao },
      {
        texto: 'Ordenar produtos',
        icone: 'swap-vertical-outline',
        abrir: () => this.navegacao.abrir('OrdenaProdutosPage', { categoria }),
      },
      categoria.status === StatusCategoria.ativado
        ? {
            texto: 'Desativar',
            icone: 'pause-circle-outline',
            // The reason comes from perguntarEDesativar, which hands it to this callback; the
            // status is written there and not before the question.
            abrir: () =>
              this.ativacaoService.perguntarEDesativar(
                categoria.descricao,
                (motivo) => this.categoriaService.atualizarStatus(categoria, StatusCategoria.desativado, motivo),
                'Vai desativar a categoria e os produtos',
              ),
          }
        : {
            texto: 'Ativar categoria e os produtos',
            icone: 'checkmark-circle-outline',
            abrir: () => this.ativar(categoria),
          },
      ...this.ajustesDosProdutos(id),
      editar(() => this.navegacao.abrir('EditCategoriaPage', { id })),
      {
        ...excluir(() => this.excluir(categoria), 'Aviso', 'Deseja excluir a categoria?'),
        tituloDaFalha: { aviso: FALHA },
      },
    );
  }

  /** What holds for all products of the category. */
  private ajustesDosProdutos(id: string): EntradaDoMenu[] {
    const { navegacao } = this;
    // Without a loaded business or its fiscal settings this is undefined, and the fiscal entry is
    // left out. The printer entry is there either way.
    const emiteNf = this.localService.local?.defNotaFiscal?.emiteNf;
    const fiscal = {
      texto: 'Configurar Fiscal dos produtos',
      icone: 'document-text-outline',
      abrir: () => navegacao.abrir('ConfigNfceCategoriaPage', { id }),
    };
    const impressoras = {
      texto: 'Configurar impressoras nos produtos',
      icone: 'print-outline',
      abrir: () => this.configurarImpressoras(id),
    };
    return [...(emiteNf ? [fiscal] : []), impressoras];
  }

  private async configurarImpressoras(id: string): Promise<void> {
    // Takes the first list of printers and stops listening. The page for assigning them opens if
    // there is at least one; otherwise a message says that there is none.
    const impressoras = await firstValueFrom(this.printService.listarImpressoras());
    if (impressoras.length) await this.navegacao.abrir('ConfigImpressoraCategoriaPage', { id });
    else this.msgService.exibirAlert('Aviso', 'Não há impressoras cadastradas.');
  }

  private async ativar(categoria: Categoria): Promise<void> {
    // Throws its refusal inside executar, so an empty category and a failed lookup both end the
    // activation at the same place, before the staff is asked anything.
    const conferir = async () => {
      if (await this.produtoService.temProduto(categoria)) return;
      throw new Recusa('Para ativar esta Categoria, adicione algum Produto!');
    };
    if (!(await this.acaoService.executar(conferir, { aviso: FALHA }))) return;
    const { descricao } = categoria;
    const pergunta = 'Deseja ativar a venda da categoria e dos produtos?';
    if (!(await this.msgService.perguntar(`Aviso ${descricao}`, pergunta))) return;
    const ativar = () => this.categoriaService.atualizarStatus(categoria, StatusCategoria.ativado);
    // Counting waits for a successful activation, since the products come back as a result of it.
    if (await this.ativacaoService.ativar(descricao, ativar)) await this.contarDesativados(categoria);
  }

  /** What the staff has switched off itself does not come back with the category. */
  private async contarDesativados(categoria: Categoria): Promise<void> {
    // The back end brings the others back one after the other.
    const produtos$ = this.produtoService.buscarTodosPorCategoria(categoria).pipe(debounceTime(PRODUTOS_VOLTAM_MS));
    // Each new list within the pause restarts the wait, so this reads the first one followed by a
    // second of silence. Counting earlier would include products that are still about to come
    // back.
    const desativados = (await firstValueFrom(produtos$)).filter(({ on }) => !on).length;
    if (!desativados) return;
    // One product gives "1 produto continua desativado", three give "3 produtos continuam
    // desativados". Zero has already returned above.
    const continuam = desativados > 1 ? 'produtos continuam desativados' : 'produto continua desativado';
    this.msgService.exibirToast(`${categoria.descricao} ativado com sucesso! ${desativados} ${continuam}.`);
  }

  private async excluir(categoria: Categoria): Promise<void> {
    // Checked when the deletion runs, not when the menu opens, so a product added in between still
    // prevents it. The refusal is thrown to the menu entry that called this method, and the
    // category is not touched.
    if (await this.produtoService.temProduto(categoria)) {
      throw new Recusa('Não é possível excluir uma categoria com produto(s).');
    }
    await this.categoriaService.excluir(categoria.id);
  }
}
