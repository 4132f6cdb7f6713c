import { addIcons } from 'ionicons';
import { checkmarkCircleOutline, pauseCircleOutline } from 'ionicons/icons';
import type { EntradaDoMenu } from '../core/lists/menu-da-linha';

addIcons({ checkmarkCircleOutline, pauseCircleOutline });

interface Venda {
  nome: string;
  /** "deste ingrediente", as the question names it. */
  deQue: string;
  aVenda: boolean;
  gravar: (aVenda: boolean) => Promise<void>;
  feito: string;
}

/** Takes something off sale, or brings it back, after a question. */
export function entradaDeVenda({ nome, deQue, aVenda, gravar, feito }: Venda): EntradaDoMenu {
  return {
    texto: aVenda ? 'Desativar' : 'Ativar',
    icone: aVenda ? 'pause-circle-outline' : 'checkmark-circle-outline',
    pergunta: { titulo: `Aviso ${nome}`, texto: `Deseja ${aVenda ? 'desativar' : 'ativar'} a venda ${deQue}?` },
    gravar: () => gravar(!aVenda),
    feito,
    tituloDaFalha: 'Erro ao atualizar',
  };
}
