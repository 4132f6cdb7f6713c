import type { Business } from '../business';
import { acoesComSenha } from './acoes-com-senha';
import { assinaturas } from './assinaturas';
import { avisos } from './avisos';
import { carimbos } from './carimbos';
import { correcoes } from './correcoes';
import { descontosDaEquipe } from './descontos-da-equipe';
import { estornos } from './estornos';
import { fechamento } from './fechamento';
import { impressoes } from './impressoes';
import { pagamentoDoPedido } from './pagamento-do-pedido';
import { passosDaEquipe } from './passos-da-equipe';
import { pedidosEsperando } from './pedidos-esperando';
import { repeticao } from './repeticao';
import { turnoDoPedido } from './turno-do-pedido';

/** Everything that the back end does for orders by itself, and when it is asked. */
export function pedidos(business: Business): void {
  carimbos(business);
  pagamentoDoPedido(business);
  estornos(business);
  passosDaEquipe(business);
  // Whoever signs has to answer for what the bill has become.
  descontosDaEquipe(business);
  assinaturas(business);
  correcoes(business);
  turnoDoPedido(business);
  fechamento(business);
  acoesComSenha(business);
  impressoes(business);
  avisos(business);
  repeticao(business);
  pedidosEsperando(business);
}
