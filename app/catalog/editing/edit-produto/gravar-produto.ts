/*
 * Takes the values of the shared form through checking, picture and product, in that order, and
 * afterwards makes the offers that a successful save may call for. A product with a problem is
 * refused by a thrown Recusa before anything is written. The offers rely on `gravado`, which is
 * set only once the product is stored, so they must be called after gravar(). While storing runs,
 * `salvando` holds back the live updates of the editor.
 */
import { inject, Injectable } from '@angular/core';
import { MsgService } from '../../../core/messages/msg.service';
import { Recusa } from '../../../core/recusa';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { AtivacaoService } from '../../ativacao.service';
import { StatusCategoria, type Categoria } from '../../categoria';
import { CategoriaService } from '../../categoria.service';
import { IngredienteService } from '../../ingrediente.service';
import type { Produto } from '../../produto';
import { ProdutoService } from '../../produto.service';
import { EdicaoDoProduto } from './edicao-do-produto';
import type { ValoresDoProduto } from './formulario-do-produto';
import { problemaDoProduto, usaIngredientes } from './problema-do-produto';
import { paraGravar } from './produto-em-edicao';
import { promocaoComecou } from './promocao-comecou';

/** Stores the product on the screen, if it can be sold as it is. */
@Injectable()
export class GravarProduto {
  private readonly produtoService = inject(ProdutoService);
  private readonly ingredienteService = inject(IngredienteService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly msgService = inject(MsgService);
  private readonly categoriaService = inject(CategoriaService);
  private readonly ativacaoService = inject(AtivacaoService);
  private readonly edicao = inject(EdicaoDoProduto);

  /** Chosen beforehand: after a failure the same product is stored again, and not a second one. */
  private readonly novoId = this.produtoService.novoId();
  /**
   * The result of the last save that succeeded, laid over what the editor began with. Undefined
   * means that nothing has been stored yet.
   */
  private gravado?: Partial<Produto>;

  async gravar(): Promise<void> {
    // Unlike `value`, this includes the disabled controls.
    const valores = this.edicao.form.getRawValue();
    const categoria = this.edicao.categoria()!;
    // Taken before the first await, because a live update may replace it during the check. The id,
    // the hours and the way of storing then rest on the same product.
    const guardado = this.edicao.guardado();
    await this.verificar(valores, categoria);
    // Set only after the check, so a refusal does not hold back live updates. The finally block
    // clears it after a failure as well; otherwise seguir() would drop every later update.
    this.edicao.salvando = true;
    try {
      const id = guardado?.id ?? this.novoId;
      // Later entries win. An unchanged picture adds nothing here, and the id comes last so that
      // nothing can replace it.
      const editado = {
        ...paraGravar(valores, categoria),
        ...this.codigosFiscais(valores, categoria),
        // Before the product, so that nobody sees it without its picture.
        ...(await this.guardarImagem(id, valores.imagem)),
        id,
      };
      // Hours that nobody touched are left out for a stored product. A new one passes them even
      // when pristine, since those of a copy came in through a reset.
      const horarios = guardado && this.edicao.form.controls.horarios.pristine ? undefined : valores.horarios;
      const inicial = this.edicao.inicial();
      // A new product also needs what has no field in the form, such as the `on: true` that a copy
      // begins with. A stored one gets just the edited values.
      await this.produtoService.salvar(guardado ? editado : { ...inicial, ...editado }, guardado, horarios);
      this.gravado = { ...inicial, ...editado };
    } finally {
      this.edicao.salvando = false;
    }
  }

  /** Customers may be told of a promotion that has just begun. The editor is gone by then. */
  async oferecerNotificacao(): Promise<void> {
    const { gravado, navegacao } = this;
    // Compared with the beginning of the editing, which later live updates leave as it was.
    if (!gravado || !promocaoComecou(this.edicao.inicial(), gravado)) return;
    const resposta = await navegacao.abrirModal<'NotificarPromocaoPage', { notificar: boolean }>(
      'NotificarPromocaoPage',
      { tipoPromocao: 'produto' },
      { classe: 'notificar-promocao' },
    );
    // Closing the dialog without an answer counts as a no.
    if (!resposta?.notificar) return;
    await navegacao.abrir('EditMensagemEmpresaPage', {
      notificacaoPromocao: true,
      nomeProdutoPromocao: gravado.nome,
      imagemProdutoPromocao: gravado.imagem,
    });
  }

  /** A new category is off, and customers see nothing of what is in it. */
  async oferecerCategoria(): Promise<void> {
    const categoria = this.edicao.categoria();
    // `guardado` is set only for products opened by id, so this keeps the offer to new ones. A
    // category that is not found is passed over too.
    if (this.edicao.guardado() || !this.gravado || categoria?.status !== StatusCategoria.desativado) return;
    const { descricao } = categoria;
    const pergunta = 'Os clientes ainda não veem este produto. Deseja ativar a categoria e os produtos dela?';
    if (!(await this.msgService.perguntar(`A categoria ${descricao} está desativada`, pergunta))) return;
    await this.ativacaoService.ativar(descricao, () =>
      this.categoriaService.atualizarStatus(categoria, StatusCategoria.ativado),
    );
  }

  private async verificar(valores: ValoresDoProduto, categoria: Categoria): Promise<void> {
    // Settings that have not arrived count as switched off.
    const config = this.edicao.config() ?? {};
    // The same three conditions under which problemaDosIngredientes() looks at `temAdicionais`. In
    // other cases the search is spared and its answer would not matter.
    const vendeAdicionais =
      valores.aceitaIngredientes && valores.aceitaAdicionais && usaIngredientes(categoria, config);
    const [adicional] = vendeAdicionais ? await this.ingredienteService.buscarAdicionalPorCategoria(categoria) : [];
    const problema = problemaDoProduto(valores, { categoria, config, temAdicionais: Boolean(adicional) });
    if (problema) throw new Recusa(problema, 'Atenção!');
  }

  /** A business that issues no receipts keeps the codes that it may have. */
  private codigosFiscais(valores: ValoresDoProduto, categoria: Categoria): Pick<Produto, 'notaFiscal'> | undefined {
    const { emiteNf, temCodigosProprios, categoriaConfigurouNf, guardado } = this.edicao;
    // Spreading undefined adds no key, whereas the null below clears the product's own codes so
    // that those of the category apply.
    if (!emiteNf()) return undefined;
    if (!temCodigosProprios()) return { notaFiscal: null };
    // The base keeps what the form has no field for; what was typed wins over it.
    const base = categoriaConfigurouNf() ? categoria.notaFiscal : guardado()?.notaFiscal;
    return { notaFiscal: { ...base, ...valores.notaFiscal } };
  }

  /**
   * A data URL is a new photo and gets stored. Another address is the picture already there and
   * changes nothing, while an empty field clears both the address and the file name.
   */
  private async guardarImagem(id: string, imagem: string | null): Promise<Pick<Produto, 'imagem' | 'nomeImg'>> {
    if (imagem?.startsWith('data:')) return this.produtoService.salvarImagem(id, imagem);
    return imagem ? {} : { imagem: null, nomeImg: null };
  }
}
