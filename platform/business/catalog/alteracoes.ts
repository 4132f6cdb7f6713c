import { dinheiro } from '../../../app/core/dinheiro';
import type { Autor } from '../accounts/equipe';
import type { Business } from '../business';
import { isRecord } from '../frame/plain-values';

/** Whoever prices one of them, or puts a second one beside it, decides what is paid for it. */
const COM_PRECO = ['produtos', 'opcoes_produto', 'itens_opcao', 'ingredientes'];

const PRECOS = {
  preco: '',
  precoConsumo: ' no consumo',
  precoOriginal: ' fora da promoção',
  precoOriginalConsumo: ' no consumo, fora da promoção',
};

/** Notes who has changed a price, and what it was. An order tells only what was paid. */
export function alteracoes(business: Business): void {
  for (const colecao of COM_PRECO) {
    business.duties.follow(colecao, (change) => {
      anotar(business, change, `${colecao}/${change.id}`, precosEm(change.before), precosEm(change.after));
    });
  }
}

/**
 * Keeps what somebody has changed of a record, which is given in words as it was and as it is. It lies below the record, because
 * customers read that, and the names of the staff are none of their business.
 */
export function anotar(
  { clock, documents, equipe }: Pick<Business, 'clock' | 'documents' | 'equipe'>,
  { local, uid }: Autor,
  registro: string,
  era: string[],
  agora: string[],
): void {
  const nome = equipe.nome(local, uid);
  const [saiu, entrou] = [sem(era, agora), sem(agora, era)];
  // What the back end does by itself has no author.
  if (!nome || !(saiu.length || entrou.length)) return;
  const nota = { nome, data: clock.now(), era: saiu, agora: entrou };
  documents.set(`locais/${local}/${registro}/alteracoes/${documents.newId()}`, nota);
}

function sem(textos: string[], outros: string[]): string[] {
  const fora = new Set(outros);
  return textos.filter((texto) => !fora.has(texto));
}

/** Of a record and of everything in it, such as the items of its options: "Catupiry R$ 5,00". */
function precosEm(valor: unknown): string[] {
  if (Array.isArray(valor)) return valor.flatMap(precosEm);
  if (!isRecord(valor)) return [];
  const nome = texto(valor['nome']);
  const proprios = Object.entries(PRECOS).flatMap(([campo, onde]) => {
    const preco = texto(valor[campo]);
    return preco ? [`${nome} ${dinheiro(preco)}${onde}`] : [];
  });
  return [...proprios, ...Object.values(valor).flatMap(precosEm)];
}

function texto(valor: unknown): string {
  return typeof valor === 'string' || typeof valor === 'number' ? String(valor) : '';
}
