import { lerFidelidade } from '../../../../app/core/business-document/fidelidade';
import type { Local } from '../../../../app/core/business-document/local';
import { txtNaoPossuiMinimo } from '../../../../app/loyalty/textos-da-fidelidade';
import { premiaProdutos } from '../../../../app/loyalty/recompensas';
import type { Stored } from '../../frame/plain-values';

const SEM_APP = 'Não precisa baixar nada: nosso cardápio abre direto no link 👇 \n{{linkCardapio}}';

/**
 * What is said in place of the text that every business begins with, where that names hours that are hardly its own,
 * an app that it does not have, or points where products are collected.
 */
export function emVezDoInicial(referenciaId: string, local: Stored<Local> | undefined): string | undefined {
  const { fidelidade, linkAndroid, linkIos } = local ?? {};
  if (referenciaId === 'HorarioFuncionamento') return 'Nosso horário de funcionamento:\n{{horarios}}';
  if (referenciaId === 'LinkAndroid' && !linkAndroid) return SEM_APP;
  if (referenciaId === 'LinkIphone' && !linkIos) return SEM_APP;
  const programa = referenciaId === 'ExplicarFidelidade' && fidelidade ? lerFidelidade(fidelidade) : undefined;
  return premiaProdutos(programa) ? `${txtNaoPossuiMinimo(programa)} 😍` : undefined;
}
