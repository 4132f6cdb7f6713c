import { centavos, numero } from '../../../app/core/dinheiro';
import type { CardapioDoBalcao } from './cardapio-do-balcao';
import type { LinhaDesejada } from './desejo';
import type { Linha } from './versoes-da-linha';

/** A line that was sold, with something changed in it. What is added to it is a line of its own where it costs more by now. */
export function linhaMudada(cardapio: CardapioDoBalcao, linha: LinhaDesejada, vendida: Linha): Linha[] {
  const inteira = cardapio.comoVendida(linha, vendida);
  const aMais = quantoMais(linha, vendida);
  if (!aMais) return [inteira];
  const havia = aMais.qnt ? { qnt: vendida.qnt } : { peso: vendida.peso };
  const mantida = cardapio.comoVendida({ ...linha, ...havia, ps: vendida.ps as LinhaDesejada['ps'] }, vendida);
  const { id, ...nova } = linha;
  const deHoje = cardapio.vender({ ...nova, ...aMais }, inteira.valor - mantida.valor);
  const encareceu = centavos(mantida.valor) + centavos(deHoje.valor) > centavos(inteira.valor) + 1;
  return encareceu ? [mantida, deHoje] : [inteira];
}

/** What is wanted besides what was sold. What is weighed anew is the same plate, unless it has doubled. */
function quantoMais(linha: LinhaDesejada, { qnt, peso }: Linha): Pick<LinhaDesejada, 'qnt' | 'peso'> | undefined {
  const [unidades, quilos] = [numero(linha.qnt) - numero(qnt), numero(linha.peso) - numero(peso)];
  if (qnt && unidades > 0) return { qnt: unidades };
  return peso && quilos > numero(peso) ? { peso: quilos } : undefined;
}
