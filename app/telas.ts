/*
 * Maps the name of a screen to a function that imports its module and hands back the component
 * class. carregarTela looks in the customers' list first and imports the staff's list only for a
 * name that the first one lacks. The types are worked out from both lists together: NomeTela is
 * the union of their keys, and ParametrosDe follows a name to its component and picks out the
 * signal inputs, so a new entry in a list is at once known to the compiler.
 */
import type { InputSignal, Type } from '@angular/core';
import { HomePage } from './storefront/home/home.page';
import type { telasDaEquipe } from './telas-da-equipe';

/**
 * The screens that customers open, each loaded when it first is. Screens know each other by their names only. Those of
 * the staff alone stand in a list of their own, which no customer has to load.
 */
const telas = {
  // The path has to stay a literal inside import(), since a bundler splits off a chunk only for
  // paths that it can read. A second call gives the same class, because the module system keeps
  // what it has loaded.
  AvaliacaoPage: () => import('./history/avaliacao/avaliacao.page').then((m) => m.AvaliacaoPage),
  AvaliacoesPage: () => import('./history/avaliacoes/avaliacoes.page').then((m) => m.AvaliacoesPage),
  BairrosPage: () => import('./delivery/bairros/bairros.page').then((m) => m.BairrosPage),
  BemvindoPage: () => import('./shell/bemvindo/bemvindo.page').then((m) => m.BemvindoPage),
  CadastroPage: () => import('./accounts/sign-in/cadastro/cadastro.page').then((m) => m.CadastroPage),
  CarrinhoPage: () => import('./checkout/carrinho/carrinho.page').then((m) => m.CarrinhoPage),
  CartoesPage: () => import('./payment/cartoes/cartoes.page').then((m) => m.CartoesPage),
  CelularPage: () => import('./accounts/sign-in/celular/celular.page').then((m) => m.CelularPage),
  ChatPage: () => import('./history/chat/chat.page').then((m) => m.ChatPage),
  CompletarCadastroAutoPage: () =>
    import('./accounts/sign-in/completar-cadastro-auto/completar-cadastro-auto.page').then(
      (m) => m.CompletarCadastroAutoPage,
    ),
  ConfirmarUsuarioPage: () =>
    import('./accounts/sign-in/confirmar-usuario/confirmar-usuario.page').then((m) => m.ConfirmarUsuarioPage),
  DetailNegocioPage: () => import('./storefront/detail-negocio/detail-negocio.page').then((m) => m.DetailNegocioPage),
  DetailPedidoPage: () => import('./orders/detail/detail-pedido/detail-pedido.page').then((m) => m.DetailPedidoPage),
  DetailProdutoPage: () =>
    import('./orders/counter/detail-produto/detail-produto.page').then((m) => m.DetailProdutoPage),
  DetailUsuarioPage: () => import('./accounts/detail-usuario/detail-usuario.page').then((m) => m.DetailUsuarioPage),
  EditAvaliacaoPage: () => import('./history/edit-avaliacao/edit-avaliacao.page').then((m) => m.EditAvaliacaoPage),
  EditCartaoPage: () => import('./payment/edit-cartao/edit-cartao.page').then((m) => m.EditCartaoPage),
  EditDadosPage: () => import('./accounts/edit-dados/edit-dados.page').then((m) => m.EditDadosPage),
  EditEnderecoPage: () => import('./delivery/edit-endereco/edit-endereco.page').then((m) => m.EditEnderecoPage),
  EmailPage: () => import('./accounts/sign-in/email/email.page').then((m) => m.EmailPage),
  EscolherLocalPage: () => import('./shell/escolher-local/escolher-local.page').then((m) => m.EscolherLocalPage),
  EscolherPesoPage: () => import('./storefront/escolher-peso/escolher-peso.page').then((m) => m.EscolherPesoPage),
  EscolherSaborProdutoPage: () =>
    import('./storefront/escolher-sabor-produto/escolher-sabor-produto.page').then((m) => m.EscolherSaborProdutoPage),
  EsqueciSenhaPage: () => import('./accounts/sign-in/esqueci-senha/esqueci-senha.page').then((m) => m.EsqueciSenhaPage),
  ExibeAvaliacoesPage: () =>
    import('./history/exibe-avaliacoes/exibe-avaliacoes.page').then((m) => m.ExibeAvaliacoesPage),
  ExibeIframePage: () => import('./shell/exibe-iframe/exibe-iframe.page').then((m) => m.ExibeIframePage),
  FidelidadePage: () => import('./loyalty/fidelidade/fidelidade.page').then((m) => m.FidelidadePage),
  // Part of the first bundle through the import at the top, so there is nothing to wait for. The
  // promise only gives this entry the same shape as its neighbours.
  HomePage: () => Promise.resolve(HomePage),
  ImagemChatPage: () => import('./history/imagem-chat/imagem-chat.page').then((m) => m.ImagemChatPage),
  ListaProdutosDestaquePage: () =>
    import('./storefront/lista-produtos-destaque/lista-produtos-destaque.page').then(
      (m) => m.ListaProdutosDestaquePage,
    ),
  PedidoClientePage: () => import('./checkout/pedido-cliente/pedido-cliente.page').then((m) => m.PedidoClientePage),
  PedidosClientePage: () => import('./history/pedidos-cliente/pedidos-cliente.page').then((m) => m.PedidosClientePage),
  PopUpPage: () => import('./storefront/pop-up/pop-up.page').then((m) => m.PopUpPage),
  ProdutoClientePage: () =>
    import('./storefront/produto-cliente/produto-cliente.page').then((m) => m.ProdutoClientePage),
  ProdutosCategoriaPage: () =>
    import('./storefront/produtos-categoria/produtos-categoria.page').then((m) => m.ProdutosCategoriaPage),
  ProdutosFidelidadePage: () =>
    import('./storefront/produtos-fidelidade/produtos-fidelidade.page').then((m) => m.ProdutosFidelidadePage),
  PromocaoClientePage: () =>
    import('./storefront/promocao-cliente/promocao-cliente.page').then((m) => m.PromocaoClientePage),
};

/**
 * The staff's list comes in by import type, which is erased when compiled. A plain import would
 * put that list into what customers load.
 */
type Telas = typeof telas & typeof telasDaEquipe;
export type NomeTela = keyof Telas;

/**
 * The parameter type is what keeps unknown names out: one that stands in neither list would be
 * looked up in the second and reject the promise with a TypeError.
 */
export async function carregarTela(nome: NomeTela): Promise<Type<unknown>> {
  if (nome in telas) return telas[nome as keyof typeof telas]();
  const { telasDaEquipe } = await import('./telas-da-equipe');
  return telasDaEquipe[nome as keyof typeof telasDaEquipe]();
}

/** What a screen can be opened with: its inputs, checked by the compiler. */
export type ParametrosDe<N extends NomeTela> = N extends NomeTela
  ? SeHouver<Entradas<InstanceType<Awaited<ReturnType<Telas[N]>>>>>
  : never;

/** An empty type would take anything. */
type SeHouver<E> = keyof E extends never ? Record<string, never> : E;
/**
 * Keeps the members that are signal inputs, makes them optional and drops the rest. A screen with
 * a string input id and a method salvar gives { id?: string }; one without inputs gives an empty
 * type, which SeHouver turns into a record that takes no keys.
 */
type Entradas<Tela> = { [K in keyof Tela as ValorDe<Tela[K]> extends never ? never : K]?: ValorDe<Tela[K]> };
/**
 * Gives never for a member that is no signal input, which is what the key filter above tests for.
 */
type ValorDe<Entrada> = Entrada extends InputSignal<infer Valor> ? Valor : never;
