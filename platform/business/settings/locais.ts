import { slugDe } from '../../../app/core/business-document/escolher-local';
import { Recusa } from '../../../app/core/recusa';
import type { Business } from '../business';

/**
 * Screens write the business document whole, often from a copy made before these were set. No unit makes itself the head
 * office: its menu would become that of all others.
 */
const DA_PLATAFORMA = ['matriz', 'mediaAvaliacoes', 'defNotaFiscal.idFocusNFe', 'defNotaFiscal.hooks'];

/** In characters. */
const MAIOR_IMPRESSORA = 2000;

export function locais({ documents, duties }: Business): void {
  duties.keep('locais', DA_PLATAFORMA);

  // Every order is booked on a day of the business.
  duties.refuse<{ timezone?: string | null }>('locais', ({ before, after, byClient }) => {
    if (byClient && after?.timezone && after.timezone !== before?.timezone && !existe(after.timezone)) {
      throw new Recusa('Este fuso horário não existe.');
    }
  });

  // Each unit has an address of its own.
  duties.refuse<{ slug?: string | null }>('locais', ({ before, after, id }) => {
    const slug = slugDe(after?.slug);
    if (!slug || slug === slugDe(before?.slug)) return;
    const outras = documents.find<{ nome: string; slug?: string | null }>('locais').filter((local) => local.id !== id);
    const outra = outras.find((local) => slugDe(local.slug) === slug);
    if (outra) throw new Recusa(`O endereço "${slug}" já é da unidade "${outra.nome}". Escolha outro.`);
  });

  // Every member sets up the printers, and every customer's phone loads what he writes there.
  duties.refuse<{ impressora?: object }>('locais', ({ after, byClient }) => {
    if (byClient && JSON.stringify(after?.impressora ?? null).length > MAIOR_IMPRESSORA) {
      throw new Recusa('A configuração da impressora está errada.');
    }
  });
}

function existe(fuso: string): boolean {
  try {
    return !!new Intl.DateTimeFormat('pt-BR', { timeZone: fuso });
  } catch {
    return false;
  }
}
