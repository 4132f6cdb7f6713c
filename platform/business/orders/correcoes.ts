import type { Local } from '../../../app/core/business-document/local';
import { centavos, decimal, numero } from '../../../app/core/dinheiro';
import { nomesDosAtendentes, type Pedido, type RetiradaDoPedido } from '../../../app/orders/record/pedido';
import { taxaDeConsumo } from '../../../app/orders/record/taxa-de-consumo';
import { retirada, tirouProduto } from '../../../app/orders/record/tirou-produto';
import type { Business } from '../business';
import { storedTime, type Stored } from '../frame/plain-values';
import { anotar } from './anotar';
import { aparece, naMesa } from './com-a-loja';
import { pelaEquipe } from './pelo-cliente';
import { textosMudados } from './textos-mudados';

type Valores = Pick<RetiradaDoPedido, 'de' | 'para'>;

/**
 * What the staff changes in an order stays readable, with the name of whoever did so: guests may have paid for it, and others
 * have gone by it.
 */
export function correcoes({ documents, duties, equipe }: Business): void {
  duties.keep<Pedido>('pedidos', ['retiradas', 'correcoes']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local, time, uid } = change;
    if (!pelaEquipe(equipe, change)) return;
    const visto = before && aparece(before);
    // Whoever begins an order with a discount, or a table without the service, gives that no less than later on. All else is
    // only what he begins with.
    const antes = visto
      ? before
      : { ...after, ...servicoDa(after, local), descontoEquipe: before?.descontoEquipe ?? null };
    const quem = { nome: equipe.nome(local, uid), data: storedTime(time) };
    const { retiradas = [], correcoes: corrigido = [] } = before ?? {};

    const valores = mudancasDaConta(antes, after, quem.nome).map((mudanca) => ({ ...quem, ...mudanca }));
    if (valores.length) change.set({ retiradas: anotar(retiradas, valores, sentido, somar) });

    const textos = textosMudados(antes, after).map((texto) => ({ ...quem, ...texto }));
    if (textos.length) change.set({ correcoes: anotar(corrigido, textos, ({ oQue }) => oQue) });
  });

  /** What the guests of a table pay for service, as the business has it. */
  function servicoDa(
    pedido: Stored<Pedido>,
    local: string,
  ): Pick<Pedido, 'valorAcrescimo' | 'acrescimoReais'> | undefined {
    if (!naMesa(pedido)) return undefined;
    const { config } = documents.get<Local>(`locais/${local}`) ?? {};
    return { valorAcrescimo: taxaDeConsumo(config), acrescimoReais: false };
  }
}

/** What somebody has taken off the bill or given as a discount, and what he has put onto that of a colleague. */
function mudancasDaConta(before: Stored<Pedido>, after: Stored<Pedido>, nome: string): Valores[] {
  const tirado = retirada(before, after);
  // Whoever has begun the order would have to answer for it.
  const posto = nome !== nomesDosAtendentes(before)[0] && retirada(after, before);
  const maisDesconto = centavos(after.descontoEquipe) - centavos(before.descontoEquipe);
  const total = numero(after.valor_total);
  return [
    ...(tirado.para < tirado.de || tirouProduto(before, after) ? [tirado] : []),
    ...(posto && posto.para < posto.de ? [{ de: posto.para, para: posto.de }] : []),
    ...(maisDesconto > 0 ? [{ de: decimal(total + maisDesconto / 100), para: total }] : []),
  ];
}

/** Taking something off is told apart from putting something on. */
function sentido({ de, para }: Valores): number {
  return Math.sign(para - de);
}

function somar(uma: Valores, outra: Valores): Valores {
  return { de: decimal(uma.de + outra.de), para: decimal(uma.para + outra.para) };
}
