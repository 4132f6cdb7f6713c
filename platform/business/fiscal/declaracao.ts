/*
 * Turns a stored receipt and the business's settings into the structure that the fiscal provider
 * takes. It reads no documents and refuses nothing: absent texts become empty strings, so the
 * checks have to come before it.
 */
import type { Local } from '../../../app/core/business-document/local';
import { numero } from '../../../app/core/dinheiro';
import { TipoNotaFiscal, type NotaFiscal } from '../../../app/fiscal/nota-fiscal';
import type { Declaracao } from '../../outside/fiscal/provedor';
import type { Stored } from '../frame/plain-values';

/** A receipt in the words of the fiscal provider. */
export function declaracaoDe(nota: Stored<NotaFiscal>, { nome, defNotaFiscal, endereco }: Stored<Local>): Declaracao {
  const { cliente, produtos, total, valorEntrega, desconto, formaPagamento, tipoNotaFiscal, teste } = nota;
  // Only products marked with emiteNf become items. A weighed line goes by its weight: peso 0.35
  // is declared as 0.35 KG whatever its qnt, and a line with neither counts as 1 UN.
  return {
    modelo: tipoNotaFiscal ?? TipoNotaFiscal.nfce,
    teste: Boolean(teste),
    emitente: {
      razaoSocial: defNotaFiscal?.razaoSocial || nome || '',
      cnpj: defNotaFiscal?.cnpjNota ?? '',
      uf: (defNotaFiscal?.endereco ?? endereco)?.uf ?? '',
    },
    destinatario: cliente?.cpfCnpj
      ? { nome: cliente.nome ?? '', documento: cliente.cpfCnpj, endereco: enderecoDe(nota) }
      : null,
    itens: produtos
      .filter(({ produto }) => produto.notaFiscal?.emiteNf)
      .map(({ qnt, peso, valor, produto }) => ({
        nome: produto.nome,
        quantidade: peso ?? qnt ?? 1,
        unidade: peso ? 'KG' : 'UN',
        valor: numero(valor),
        ncm: produto.notaFiscal?.codigoNcm ?? '',
        cfop: produto.notaFiscal?.cfop ?? '',
      })),
    entrega: numero(valorEntrega),
    desconto: numero(desconto),
    total,
    pagamento: formaPagamento ?? '',
  };
}

function enderecoDe({ endereco }: Stored<NotaFiscal>): string {
  const { logradouro, numero: numeroDaCasa, bairro, cidade, uf } = endereco ?? {};
  // Absent parts leave no stray commas: without a bairro, the street, number, city and state are
  // still joined evenly.
  return [logradouro, numeroDaCasa, bairro, cidade, uf].filter(Boolean).join(', ');
}
