import { ehEquipe, operaCaixa } from '../accounts/acesso';
import { TipoUsuario, type Usuario } from '../accounts/usuario';
import { FormaPagamentoTipo, type Local } from '../core/business-document/local';
import type { NomeTela } from '../telas';

/** Who opens the menu, where, and what there is for that person. */
export interface Situacao {
  usuario: Usuario | null;
  /** The signed-in account has a name, a phone number or an e-mail address: it is somebody's. */
  contaComDono: boolean;
  uid: string | null;
  anonimo: boolean;
  local: Local;
  /** Customers can have an account. */
  temCadastro: boolean;
  variasUnidades: boolean;
  recebePedidos: boolean;
  temPromocoes: boolean;
  repetePedido: boolean;
  /** Installed from a store, not opened in a browser. */
  instalado: boolean;
  /** The business's app is in the store of this device. */
  temLoja: boolean;
}

export interface Entrada {
  titulo: string;
  icone: string;
  /** What the entry does; the menu knows how. */
  acao: Acao;
  /** The screen that `abrir` opens. */
  tela?: NomeTela;
}

export type Acao =
  | 'abrir'
  | 'cardapio'
  | 'repetir'
  | 'mensagem'
  | 'informacoes'
  | 'unidade'
  | 'loja'
  | 'avaliar'
  | 'entrar'
  | 'criarConta'
  | 'trocarUsuario'
  | 'sair';

/** The fixed entries of the side menu. The staff has few of them, below its own pages. */
export function entradasFixas(situacao: Situacao): Entrada[] {
  return entradas.filter(({ quando }) => quando(situacao));
}

const entradas: (Entrada & { quando: (situacao: Situacao) => unknown })[] = [
  {
    titulo: 'Finalizar Cadastro',
    icone: 'person-add-outline',
    acao: 'abrir',
    tela: 'CadastroPage',
    quando: ({ usuario, contaComDono, temCadastro }) => !usuario?.tipo && contaComDono && temCadastro,
  },
  { titulo: 'Cardápio', icone: 'restaurant-outline', acao: 'cardapio', quando: visita },
  {
    titulo: 'Promoções',
    icone: 'pricetag-outline',
    acao: 'abrir',
    tela: 'PromocaoClientePage',
    quando: (s) => visita(s) && s.temPromocoes,
  },
  {
    titulo: 'Repetir Pedido',
    icone: 'repeat-outline',
    acao: 'repetir',
    quando: (s) => cliente(s) && s.repetePedido,
  },
  {
    titulo: 'Meus Pedidos',
    icone: 'receipt-outline',
    acao: 'abrir',
    tela: 'PedidosClientePage',
    quando: (s) => cliente(s) || s.anonimo,
  },
  {
    titulo: 'Meus Cartões',
    icone: 'card-outline',
    acao: 'abrir',
    tela: 'CartoesPage',
    quando: (s) => cliente(s) && s.local.fps?.includes(FormaPagamentoTipo.online),
  },
  { titulo: 'Minhas Avaliações', icone: 'star-outline', acao: 'abrir', tela: 'AvaliacoesPage', quando: cliente },
  {
    titulo: 'Fidelidade',
    icone: 'gift-outline',
    acao: 'abrir',
    tela: 'FidelidadePage',
    quando: (s) => s.local.fidelidade?.on && ((!s.usuario && s.temCadastro) || cliente(s)),
  },
  {
    titulo: 'Enviar Mensagem',
    icone: 'chatbubble-ellipses-outline',
    acao: 'mensagem',
    quando: (s) =>
      visita(s) && s.local.config?.aceitaMsgChat && s.recebePedidos && (s.temCadastro || (s.anonimo && s.uid)),
  },
  {
    titulo: 'Informações',
    icone: 'information-circle-outline',
    acao: 'informacoes',
    quando: (s) => visita(s) && !s.local.config?.exibeCapa,
  },
  {
    titulo: 'Alterar Unidade',
    icone: 'storefront-outline',
    acao: 'unidade',
    quando: (s) => s.variasUnidades && (visita(s) || (s.usuario?.locais?.length ?? 0) > 1),
  },
  {
    titulo: 'Baixe nosso Aplicativo',
    icone: 'download-outline',
    acao: 'loja',
    quando: ({ usuario, instalado, temLoja }) => !usuario?.uid && !instalado && temLoja,
  },
  {
    titulo: 'Avaliar Aplicativo',
    icone: 'thumbs-up-outline',
    acao: 'avaliar',
    quando: (s) => visita(s) && s.local.config?.aceitaAvaliacoesDoApp && s.instalado && s.temLoja,
  },
  { titulo: 'Entrar', icone: 'log-in-outline', acao: 'entrar', quando: semConta },
  { titulo: 'Criar Conta', icone: 'person-add-outline', acao: 'criarConta', quando: semConta },
  {
    titulo: 'Trocar Usuário',
    icone: 'swap-horizontal-outline',
    acao: 'trocarUsuario',
    quando: ({ usuario }) => operaCaixa(usuario),
  },
  { titulo: 'Sair', icone: 'log-out-outline', acao: 'sair', quando: ({ contaComDono }) => contaComDono },
];

function visita({ usuario }: Situacao): boolean {
  return !ehEquipe(usuario);
}

function cliente({ usuario }: Situacao): boolean {
  return usuario?.tipo === TipoUsuario.cliente;
}

function semConta({ uid, anonimo, temCadastro }: Situacao): boolean {
  return (!uid || anonimo) && temCadastro;
}
