import type { PontoFidelidade, Usuario } from '../../../app/accounts/usuario';
import type { Fidelidade } from '../../../app/core/business-document/fidelidade';
import { numero } from '../../../app/core/dinheiro';
import { contaCompleta, type Conta, type ContaCompleta } from '../../../app/loyalty/conta';
import { atingeMinimo, participa, pontosGanhos } from '../../../app/loyalty/pontos';
import { produtosGuardados } from '../../../app/loyalty/produtos-guardados';
import { premiaProdutos, unidadesAcumulando, unidadesResgatadas } from '../../../app/loyalty/recompensas';
import { StatusPedido, type Pedido } from '../../../app/orders/record/pedido';
import { somaDasLinhas } from '../../../app/orders/record/soma-das-linhas';
import type { Business } from '../business';
import { clienteDoPedido, type ClienteGuardado } from '../customers/cliente-do-pedido';
import { Appointments } from '../frame/appointments';
import { storedTime, type Stored } from '../frame/plain-values';
import { attemptEach } from '../frame/timetable';
import { terminou, terminouSozinho } from '../orders/terminou';
import { ContasFidelidade } from './contas-fidelidade';
import { dataDeExpiracao, expirarProdutos } from './expiracao';

/** So many customers lose products in one go; the others follow a second later. */
const DE_UMA_VEZ = 20;

/** A finished order brings its customer points or products, once. Products that were not used in time are lost. */
export function ganhos(business: Business): void {
  const { clock, documents, duties, memory, timetable } = business;
  const contas = new ContasFidelidade(documents);
  const validades = (local: string) => new Appointments(business, `produtos-que-expiram/${local}/`);

  // The staff may take something off the bill for which they were promised.
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, byClient, local } = change;
    if (!byClient || !after.pontos || after.valor_total === before?.valor_total) return;
    const usuario = clienteDoPedido(documents, local, after.cliente);
    const devidos = pontosGanhos(contas.programaDe(local, usuario), after);
    if (after.pontos > devidos) change.set({ pontos: devidos });
  });

  duties.follow<Pedido>('pedidos', (change) => {
    const { before, after, id, local, path, time } = change;
    if (!terminou(before, after) || terminouSozinho(change)) return;
    const usuario = clienteDoPedido(documents, local, after.cliente);
    const programa = contas.programaDe(local, usuario);
    if (!usuario || !programa || !memory.once(`fidelidade-creditada/${path}`)) return;
    const conta = premiaProdutos(programa)
      ? somarProdutos(local, programa, usuario, { ...after, id }, time)
      : somarPontos(programa, usuario, { ...after, id }, time);
    if (conta) contas.gravar(local, usuario, conta);
  });

  // Without the order nobody could tell for what.
  duties.follow<Pedido>('pedidos', ({ before, after, id, local }) => {
    if (after || before?.status !== StatusPedido.finalizado || !before.data_finalizado) return;
    const usuario = clienteDoPedido(documents, local, before.cliente);
    if (usuario) contas.gravar(local, usuario, semGanhos(usuario, id, before.data_finalizado));
  });

  timetable.every(1, () => {
    attemptEach(documents.find('locais'), ({ id: local }) =>
      validades(local).keep(DE_UMA_VEZ, ({ subject }) => {
        const caminho = `locais/${local}/usuarios/${subject}`;
        const usuario = documents.get<Usuario>(caminho);
        if (usuario) documents.update(caminho, { ...expirarProdutos(usuario, clock.now()) });
      }),
    );
  });

  function somarProdutos(
    local: string,
    programa: Fidelidade,
    usuario: ClienteGuardado,
    pedido: Pedido,
    agora: Date,
  ): Stored<ContaCompleta> | undefined {
    const produtos = pedido.produtos ?? [];
    if (!participa(programa, pedido) || !atingeMinimo(programa, pedido)) return undefined;
    if (unidadesResgatadas(produtos)) return undefined;
    const pagou = partePaga({ ...pedido, produtos });
    const antes = contaCompleta(usuario);
    const contadas: typeof produtos = [];
    return [...Map.groupBy(produtos, ({ produto }) => produto.id)].reduce<Stored<ContaCompleta>>(
      (conta, [produtoId, iguais]) => {
        // Together they bring what he was told: crumbs of ten kinds are no more than those of one.
        contadas.push(...iguais);
        const total = Math.round(unidadesAcumulando(programa, contadas) * pagou);
        const ganho = total - (conta.scoreProdutos - antes.scoreProdutos);
        if (!ganho) return conta;
        const dataExpiracao = dataDeExpiracao(programa, conta, agora);
        const entrada: Stored<PontoFidelidade> = {
          pedido: pedido.id,
          ganho,
          data: storedTime(agora),
          score: conta.scoreProdutos,
          produtoId,
          nomeProduto: iguais[0]!.produto.nome,
          ...(dataExpiracao && { dataExpiracao: storedTime(dataExpiracao) }),
        };
        if (dataExpiracao) validades(local).make(dataExpiracao, usuario.chave);
        return { ...conta, pontos: [...conta.pontos, entrada], scoreProdutos: conta.scoreProdutos + ganho };
      },
      antes,
    );
  }
}

/** The account without what the order has earned, as far as that is still there. An older entry only tells when that was. */
function semGanhos(antes: Stored<Conta>, id: string, finalizado: Date): Stored<ContaCompleta> {
  const { pontos, score, scoreProdutos } = contaCompleta(antes);
  const dele = ({ ganho, pedido, data }: Stored<PontoFidelidade>) =>
    Boolean(ganho) && (pedido ? pedido === id : data.getTime() === finalizado.getTime());
  const perdidos = produtosGuardados(pontos, scoreProdutos).filter(({ entrada }) => dele(entrada));
  const somar = (ganhos: number[]) => ganhos.reduce((soma, ganho) => soma + ganho, 0);
  return {
    pontos: pontos.filter((entrada) => !dele(entrada)),
    score: Math.max(score - somar(perdidos.map(({ entrada }) => (entrada.produtoId ? 0 : entrada.ganho!))), 0),
    scoreProdutos: scoreProdutos - somar(perdidos.map(({ guardados }) => guardados)),
  };
}

/** What the staff gives away earns nothing: with half the price taken off, half the products count. */
function partePaga({ produtos, descontoEquipe }: Pedido): number {
  const soma = somaDasLinhas(produtos);
  return soma ? Math.max(1 - numero(descontoEquipe) / soma, 0) : 1;
}

/** A customer gets what he was promised. What the staff has entered was promised nothing, so it is counted. */
function somarPontos(programa: Fidelidade, usuario: Usuario, pedido: Pedido, agora: Date): ContaCompleta | undefined {
  const ganho = pedido.cliente_solicitou ? pedido.pontos : pontosGanhos(programa, pedido);
  if (!ganho) return undefined;
  const conta = contaCompleta(usuario);
  const entrada: PontoFidelidade = { pedido: pedido.id, ganho, data: storedTime(agora), score: conta.score };
  return { ...conta, pontos: [...conta.pontos, entrada], score: conta.score + ganho };
}
