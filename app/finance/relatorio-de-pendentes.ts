/*
 * Turns a customer and his credit sales into a report with his data and a table of what is unpaid.
 * The unpaid sales are picked first, because they alone decide whether there is a closing column
 * and whether due dates still need their term added. Both choices hold for the whole table, not
 * sale by sale.
 */
import type { Timestamp } from 'firebase/firestore';
import type { Usuario } from '../accounts/usuario';
import type { Endereco } from '../core/business-document/endereco';
import { centavos, dinheiroDigitado, numero } from '../core/dinheiro';
import type { Relatorio } from '../core/export/pdf';
import { tabela, type Coluna } from '../core/export/tabela';
import { dataLegivel, somarDias } from '../core/time/calendario';
import { dataHora } from '../core/time/data-hora';
import { diaEm } from '../core/time/fuso';
import { StatusVendaPrazo, type VendaPrazo } from './venda-prazo';

/** What a customer has bought on credit and not paid yet. */
export function relatorioDePendentes(
  { nome, celular, enderecos }: Pick<Usuario, 'nome' | 'celular' | 'enderecos'>,
  vendas: VendaPrazo[],
): Relatorio {
  // Overdue sales, with the status "Vencido", are still owed and stay in.
  const pendentes = vendas.filter(({ status }) => status !== StatusVendaPrazo.pago);
  // `every` is true for an empty list, so a report without sales shows the closing column too.
  const comFechamento = pendentes.every(({ dataFechamento }) => dataFechamento);
  // Older sales hold the day from which their term is counted.
  const somarPrazo = !comFechamento && pendentes.every(({ qntDiasCobrarPedido }) => numero(qntDiasCobrarPedido));
  // With a term of 5 on all sales and a closing date missing, a stored 10/03 is printed as 15/03.
  // Otherwise the stored date is printed as it is.
  const vencimento = ({ dataVencimento, qntDiasCobrarPedido }: VendaPrazo) =>
    dia(dataVencimento, somarPrazo ? numero(qntDiasCobrarPedido) : 0);

  const colunas: Coluna<VendaPrazo>[] = [
    { titulo: 'Data', valor: ({ dataRegistro }) => dataHora(dataRegistro) },
    { titulo: 'Valor', valor: ({ valorPedido }) => reais(valorPedido) },
    ...(comFechamento
      ? [{ titulo: 'Fechamento', valor: ({ dataFechamento }: VendaPrazo) => dia(dataFechamento) }]
      : []),
    { titulo: 'Vencimento', valor: vencimento },
    { titulo: 'Situação', valor: ({ status }) => status },
  ];
  // Summed in whole cents, so that 0.1 and 0.2 make exactly 0.3.
  const soma = pendentes.reduce((total, { valorPedido }) => total + centavos(valorPedido), 0) / 100;
  // Matched to the columns by position: "Total" stands below "Data" and the sum below "Valor".
  // These two have to remain the first columns; those after them get an empty cell.
  const rodape = ['Total', reais(soma)];
  // Without a default address this is undefined, and the spread below then adds no address line at
  // all.
  const padrao = enderecos?.find((endereco) => endereco.padrao);
  return {
    titulo: 'Pedidos Pendentes',
    partes: [
      {
        titulo: 'Dados do(a) Cliente',
        dados: {
          'Nome:': nome ?? '',
          'Celular:': celular ?? '',
          ...(padrao && { 'Endereço:': emUmaLinha(padrao) }),
        },
      },
      {
        ...tabela(pendentes, colunas),
        total: colunas.map((_, i) => (rodape[i] ? { tipo: 'texto', valor: rodape[i] } : undefined)),
      },
    ],
  };
}

/**
 * `numero` is renamed to `casa` here, since the imported function has the same name.
 */
function emUmaLinha({ logradouro, numero: casa, bairro, cidade, uf }: Endereco): string {
  const rua = `${logradouro || '(Rua não informada)'}, ${casa || '0'}`;
  const lugar = `${cidade || 'Cidade não informada'}/${uf || 'UF não informado'}`;
  return `${rua}, ${bairro || 'Bairro não informado'} - ${lugar}`;
}

/**
 * The moment is turned into a calendar day before days are added, so the time of day has no
 * influence on the result.
 */
function dia(quando: Timestamp | null | undefined, depois = 0): string {
  return quando ? dataLegivel(somarDias(diaEm(quando.toDate()), depois)) : '';
}

function reais(valor: number): string {
  return `R$ ${dinheiroDigitado(valor)}`;
}
