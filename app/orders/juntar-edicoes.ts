import { iguais } from '../core/data/mesmo-conteudo';
import { centavos } from '../core/dinheiro';
import { ajustesDaEquipe } from './record/ajustes-da-equipe';
import { atualizarConta, somar } from './record/conta-do-pedido';
import { comMaisUnidades } from './linha-do-balcao';
import { encerrado } from './movimentos';
import type { Pedido } from './record/pedido';
import type { ProdutoPedido } from './record/produto-pedido';
import { somaDasLinhas } from './record/soma-das-linhas';

/**
 * Two people have worked on one order at the same time. Both began with `lido`; one has made `meu` of it, the other has
 * stored `guardado`. Gives the order with the work of both. Gives nothing when both have changed the same line otherwise
 * than by adding units, or where it is delivered: an address and its fee belong together. Nor does it when the order was closed
 * meanwhile, whose bill has been paid as it was, nor when one has other dishes and the other one a coupon or a fee for the old ones.
 */
export function juntarEdicoes(lido: Pedido, meu: Pedido, guardado: Pedido): Pedido | undefined {
  if (encerrado(guardado) && !encerrado(lido)) return undefined;
  if (ambosMudaramDeLugar(lido, meu, guardado)) return undefined;
  // A coupon may be for the way as well.
  if ([meu, guardado].every((agora) => decidiuPelosPratos(lido, agora))) return undefined;
  if (valeParaOutrosPratos(lido, meu, guardado) || valeParaOutrosPratos(lido, guardado, meu)) return undefined;
  const produtos = juntarLinhas(lido.produtos, meu.produtos, guardado.produtos);
  if (!produtos) return undefined;
  const editados = Object.entries(meu).filter(([nome, valor]) => !iguais(valor, lido[nome as keyof Pedido]));
  const junto: Pedido = { ...guardado, ...Object.fromEntries(editados), produtos };
  const daContaDeMeu = semLinhas(meu) - semLinhas(lido);
  const total = semLinhas(guardado) + daContaDeMeu + somaDasLinhas(produtos);
  return atualizarConta({ ...junto, valor_total: somar(total, ajustesDaEquipe(junto)) });
}

/** Whether both have it handed over elsewhere, or at another fee. */
export function ambosMudaramDeLugar(lido: Pedido, meu: Pedido, guardado: Pedido): boolean {
  return [meu, guardado].every((agora) => mudou(lido, agora, ['tipo', 'endereco_entrega', 'valor_entrega']));
}

/** Whether one has decided what is taken off, or what the way costs, by dishes that the other one has changed. */
function valeParaOutrosPratos(lido: Pedido, um: Pedido, outro: Pedido): boolean {
  const [eram, sao] = [lido, outro].map(({ produtos }) => centavos(somaDasLinhas(produtos)));
  return eram !== sao && decidiuPelosPratos(lido, um);
}

/** Whether somebody has decided what is taken off or what the way costs, both of which go by the dishes: also to the same total. */
export function decidiuPelosPratos(lido: Pedido, agora: Pedido): boolean {
  return mudou(lido, agora, ['cupomId', 'cupom', 'desc', 'st_entrega', 'valor_entrega']);
}

function mudou(lido: Pedido, agora: Pedido, campos: (keyof Pedido)[]): boolean {
  return campos.some((campo) => !iguais(lido[campo] || null, agora[campo] || null));
}

function juntarLinhas(
  lidas: ProdutoPedido[],
  naTela: ProdutoPedido[],
  guardadas: ProdutoPedido[],
): ProdutoPedido[] | undefined {
  const novasGuardadas = guardadas.filter((linha) => !achar(lidas, linha));
  const minhas = naTela.map((linha) => semGuardadas(achar(lidas, linha), linha, novasGuardadas));
  const somadas = minhas.flatMap((linha) => somarUnidades(achar(lidas, linha), linha, achar(guardadas, linha)) ?? []);
  const minhasMudadas = minhas.filter((linha) => !iguais(linha, achar(lidas, linha)));
  const removidas = lidas.filter((linha) => !achar(minhas, linha));
  const mexi = [...minhasMudadas, ...removidas].filter((linha) => achar(lidas, linha));
  const briga = mexi.some((linha) => {
    const delas = achar(guardadas, linha);
    const mudou = !iguais(delas, achar(lidas, linha));
    return mudou && !iguais(delas, achar(minhas, linha)) && !achar(somadas, linha);
  });
  if (briga) return undefined;
  const ficam = guardadas.filter((linha) => !achar(removidas, linha));
  const novas = minhasMudadas.filter((linha) => !achar(lidas, linha) && !achar(guardadas, linha));
  return [...ficam.map((linha) => achar(somadas, linha) ?? achar(minhasMudadas, linha) ?? linha), ...novas];
}

/**
 * Units that have become dearer are stored as a line of their own. When the answer of that attempt was lost, the screen still
 * has them in the old one, and nobody wants them twice.
 */
function semGuardadas(lida: ProdutoPedido | undefined, minha: ProdutoPedido, novas: ProdutoPedido[]): ProdutoPedido {
  const unidades = lida ? unidadesNovas(lida, minha).map(emMs) : [];
  if (!unidades.length) return minha;
  const daMesma = novas.filter(({ produto }) => produto.id === minha.produto.id);
  const guardadas = new Set(daMesma.flatMap(({ ps }) => ps).map(emMs));
  return unidades.every((momento) => guardadas.has(momento)) ? lida! : minha;
}

/** The line with the units of both, when each has only added some. */
function somarUnidades(
  lida: ProdutoPedido | undefined,
  minha: ProdutoPedido,
  delas: ProdutoPedido | undefined,
): ProdutoPedido | undefined {
  if (!lida || !delas) return undefined;
  const [minhas, outras] = [unidadesNovas(lida, minha), unidadesNovas(lida, delas)];
  const momentos = new Set(outras.map(emMs));
  // The same moment twice may be the same unit, stored by an attempt whose answer was lost.
  if (!minhas.length || !outras.length || minhas.some((momento) => momentos.has(emMs(momento)))) return undefined;
  return minhas.reduce((linha, momento) => comMaisUnidades(linha, 1, momento), delas);
}

/** The moments at which units were added to a line; none when something else has changed in it, too. */
function unidadesNovas(antes: ProdutoPedido, depois: ProdutoPedido): ProdutoPedido['ps'] {
  const [antigas, todas] = [antes.ps ?? [], depois.ps ?? []];
  const novas = todas.slice(antigas.length);
  const soUnidades =
    novas.length === (depois.qnt ?? 1) - (antes.qnt ?? 1) &&
    iguais(todas.slice(0, antigas.length), antigas) &&
    iguais(semUnidades(depois), semUnidades(antes));
  return soUnidades ? novas : [];
}

function semUnidades(linha: ProdutoPedido): Partial<ProdutoPedido> {
  return { ...linha, qnt: 0, valor: 0, ps: [], exibirOpcoes: false };
}

function emMs(momento: ProdutoPedido['ps'][number]): number {
  return momento instanceof Date ? momento.getTime() : momento.toMillis();
}

/** A line gets its id when it is first stored. */
function achar(linhas: ProdutoPedido[], { id }: ProdutoPedido): ProdutoPedido | undefined {
  return id ? linhas.find((linha) => linha.id === id) : undefined;
}

/** What the total holds besides the lines and what the staff adds or takes off: a fee, a coupon. */
function semLinhas(pedido: Pedido): number {
  return pedido.valor_total - ajustesDaEquipe(pedido) - somaDasLinhas(pedido.produtos);
}
