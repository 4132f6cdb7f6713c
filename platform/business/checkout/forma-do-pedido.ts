import { FormaPagamentoTipo } from '../../../app/core/business-document/local';
import { ehQuantia } from '../../../app/core/quantia';
import { isId } from '../frame/api';
import type { Data } from '../frame/plain-values';

const FORMAS: unknown[] = Object.values(FormaPagamentoTipo);

/**
 * Whether what a customer has sent has the form of an order, so that the app's rules can read it: the members that they
 * look into are there, and amounts are numbers.
 */
export function temFormaDePedido(pedido: Data): boolean {
  const { produtos, valor_total, valor_entrega, desc, cupom, cupomId, pontos, endereco_entrega, agendamento } = pedido;
  const { forma_pagamento } = pedido;
  const quantias = [valor_entrega, desc, cupom, pontos].every((valor) => semValor(valor) || ehQuantia(valor));
  return (
    quantias &&
    ehQuantia(valor_total) &&
    (semValor(cupomId) || isId(cupomId)) &&
    (semValor(forma_pagamento) || FORMAS.includes(forma_pagamento)) &&
    lista(produtos, ehLinha) &&
    [endereco_entrega, agendamento].every((membro) => semValor(membro) || ehMapa(membro)) &&
    Object.values((endereco_entrega ?? {}) as Data).every((valor) => !ehMapa(valor) && !Array.isArray(valor))
  );
}

function ehLinha(linha: unknown): boolean {
  if (!ehMapa(linha) || !ehMapa(linha['produto']) || !isId(linha['produto']['id'])) return false;
  const { produto, opcoes, ps, observacoes, valor, qnt, peso, qntResgatado, qntPessoas } = linha;
  const { ingredientes, adicionais } = produto as Data;
  return (
    ehQuantia(valor) &&
    [qnt, peso, qntResgatado, qntPessoas].every((quantos) => semValor(quantos) || ehQuantia(quantos)) &&
    (semValor(observacoes) || typeof observacoes === 'string') &&
    opcional(
      opcoes,
      (opcao) =>
        ehMapa(opcao) && opcional(opcao['itens'], ehMapa) && (semValor(opcao['item']) || ehMapa(opcao['item'])),
    ) &&
    [ingredientes, adicionais].every((entradas) => opcional(entradas, temIngrediente)) &&
    opcional(ps, (momento) => momento instanceof Date)
  );
}

function temIngrediente(entrada: unknown): boolean {
  return ehMapa(entrada) && ehMapa(entrada['ingrediente']) && isId(entrada['ingrediente']['id']);
}

function semValor(valor: unknown): valor is null | undefined {
  return (valor ?? null) === null;
}

function ehMapa(valor: unknown): valor is Data {
  return typeof valor === 'object' && valor !== null && !Array.isArray(valor) && !(valor instanceof Date);
}

function lista(valor: unknown, cada: (membro: unknown) => boolean): boolean {
  return Array.isArray(valor) && valor.every(cada);
}

function opcional(valor: unknown, cada: (membro: unknown) => boolean): boolean {
  return semValor(valor) || lista(valor, cada);
}
