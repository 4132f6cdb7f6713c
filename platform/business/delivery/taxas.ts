import { PermissaoMenu } from '../../../app/accounts/usuario';
import { Recusa } from '../../../app/core/recusa';
import { nomeDeLugar } from '../../../app/delivery/nome-de-lugar';
import type { TaxaEntrega } from '../../../app/delivery/taxa-entrega';
import type { Business } from '../business';
import type { Found } from '../frame/documents';

interface Taxa extends Partial<Pick<TaxaEntrega, 'bairro' | 'cidade' | 'outraCidade'>> {
  valor: string | number | null;
}

/** The table of what delivery to each neighbourhood costs. */
export function taxas({ documents, duties, equipe }: Business): void {
  // Whoever only takes orders adds what the table lacks, and changes no fee with that.
  duties.refuse<Taxa>('taxas_entrega', ({ before, after, id, local, uid }) => {
    if (before || !after || !uid || equipe.pode(local, uid, PermissaoMenu.taxas)) return;
    if (outrasDoLugar(local, id, after).some(({ valor }) => valor !== null)) {
      throw new Recusa('Este bairro já tem uma taxa de entrega. Escolha o bairro na lista.');
    }
  });

  // However it is written, a neighbourhood has one fee: the last that was given.
  duties.follow<Taxa>('taxas_entrega', ({ before, after, byClient, id, local }) => {
    if (!after || (!byClient && before)) return;
    for (const outra of outrasDoLugar(local, id, after)) {
      documents.remove(`locais/${local}/taxas_entrega/${outra.id}`);
    }
  });

  function outrasDoLugar(local: string, id: string, taxa: Taxa): Found<Taxa>[] {
    const tabela = documents.find<Taxa>(`locais/${local}/taxas_entrega`);
    return tabela.filter((outra) => outra.id !== id && lugarDa(outra) === lugarDa(taxa));
  }
}

/** As customers read it in the list: nobody tells "Boa Vista." from "Boa Vista". */
function lugarDa({ bairro, outraCidade, cidade }: Taxa): string {
  const lido = (nome: string | null | undefined) => nomeDeLugar(nome).match(/[\p{L}\d]+/gu) ?? [];
  return [...lido(bairro), ',', ...(outraCidade ? lido(cidade) : [])].join(' ');
}
