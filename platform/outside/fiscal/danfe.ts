/*
 * Lays out a stored receipt as a PDF: warnings first, then issuer, items, totals, consumer and
 * numbering, with the access key at the end. Amounts in the totals are turned into text here,
 * while the item column passes on a plain number marked as money.
 */
import { escreverPdf } from '../../../app/core/export/pdf';
import { textoDaCelula } from '../../../app/core/export/texto-da-celula';
import { tabela, type Coluna } from '../../../app/core/export/tabela';
import { dinheiro } from '../../../app/core/dinheiro';
import type { Declaracao, NotaNoProvedor } from './provedor';

/**
 * The amount is that of the whole line, not a unit price: somaCerta in provedor.ts adds it up
 * without multiplying by quantidade.
 */
const COLUNAS: Coluna<Declaracao['itens'][number]>[] = [
  { titulo: 'Produto', valor: ({ nome }) => nome },
  { titulo: 'Quantidade', valor: ({ quantidade }) => quantidade },
  { titulo: 'Unidade', valor: ({ unidade }) => unidade },
  { titulo: 'Valor', valor: ({ valor }) => valor, tipo: 'dinheiro' },
];

/** The printable form of a receipt. */
export function danfe({ situacao, contingencia, chave, serie, numero, hora, declaracao }: NotaNoProvedor): Blob {
  const { modelo, teste, emitente, destinatario, itens, entrega, desconto, total, pagamento } = declaracao;
  // A condition that does not hold leaves false in the list, and the filter drops it so that just
  // texts are spread into the parts.
  const avisos = [
    teste && 'EMITIDA EM AMBIENTE DE HOMOLOGAÇÃO - SEM VALOR FISCAL',
    contingencia && 'EMITIDA EM CONTINGÊNCIA',
    situacao === 'cancelada' && 'CANCELADA',
  ].filter((aviso) => aviso !== false);
  const consumidor: Record<string, string> = destinatario
    ? { Nome: destinatario.nome, 'CPF/CNPJ': destinatario.documento, Endereço: destinatario.endereco }
    : { Nome: 'Consumidor não identificado' };
  // In the last part, the lookahead adds a space after four digits only if another digit follows,
  // so 44 digits become eleven groups with no space at the end.
  return escreverPdf({
    titulo: `Danfe ${modelo}`,
    partes: [
      ...avisos,
      { titulo: emitente.razaoSocial, dados: { CNPJ: emitente.cnpj } },
      tabela(itens, COLUNAS),
      {
        titulo: 'Totais',
        dados: {
          'Taxa de entrega': dinheiro(entrega),
          Desconto: dinheiro(desconto),
          'Valor a pagar': dinheiro(total),
          'Forma de pagamento': pagamento,
        },
      },
      { titulo: 'Consumidor', dados: consumidor },
      {
        titulo: 'Nota fiscal',
        dados: {
          Número: String(numero),
          Série: String(serie),
          Emissão: textoDaCelula({ tipo: 'dataHora', valor: new Date(hora) }),
        },
      },
      `Chave de acesso\n${chave.replace(/(\d{4})(?=\d)/g, '$1 ')}`,
    ],
  });
}
