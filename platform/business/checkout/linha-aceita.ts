import { isDeepStrictEqual } from 'node:util';
import { itensEscolhidos } from '../../../app/catalog/choices/escolher-item';
import { qntValida, valorDaLinha, vendidoPorPeso } from '../../../app/catalog/choices/valor-da-linha';
import { centavos, numero } from '../../../app/core/dinheiro';
import type { LinhaDesejada } from './desejo';
import type { Linha } from './versoes-da-linha';

/** Two lines with this text in common ask for the same choices, whatever the menu says of them. */
export function escolhaDe({ produto, opcoes, qntResgatado }: LinhaDesejada | Linha): string {
  const itens = (opcoes ?? []).flatMap(({ id, ...opcao }) =>
    itensEscolhidos(opcao as never).map((item) => `${id} ${item.id} ${item.qnt ?? 1}`),
  );
  const [ingredientes, adicionais] = [produto.ingredientes, produto.adicionais].map((entradas) =>
    (entradas ?? []).map(({ ingrediente, qnt }) => `${ingrediente.id} ${qnt ?? 1}`).sort(),
  );
  return JSON.stringify([produto.id, qntResgatado ?? 0, itens.sort(), ingredientes, adicionais]);
}

/** Whether what was chosen is what was sold. A reward costs nothing, whatever it weighs: weighed anew, it is charged. */
export function mesmaVenda(linha: LinhaDesejada, vendida: Linha): boolean {
  const pesouPremio = linha.qntResgatado && numero(linha.peso) !== numero(vendida.peso);
  return escolhaDe(linha) === escolhaDe(vendida) && !pesouPremio;
}

/** Whether this price was read. */
export function foiVisto(preco: number, { valor }: LinhaDesejada): boolean {
  return centavos(preco) === centavos(valor);
}

/** So much of a line, in units or by weight as it is sold, at the price at which it was accepted. */
export function comoAceita({ id, qnt, peso, ps, observacoes, qntPessoas }: LinhaDesejada, aceita: Linha): Linha {
  const porPeso = vendidoPorPeso(aceita.produto);
  const quantidade = porPeso ? peso && { peso } : qnt && { qnt: qntValida(qnt) };
  const momentos = ps?.length ? (ps as Linha['ps']) : aceita.ps;
  const linha = {
    ...aceita,
    id: id ?? aceita.id,
    // At a table the kitchen makes as many as have been added since the last ticket, whatever is charged.
    ps: momentos?.slice(-qntValida(porPeso ? 1 : (qnt ?? aceita.qnt))),
    observacoes: observacoes?.trim() || null,
    ...quantidade,
    ...(qntPessoas && { qntPessoas }),
  };
  const valor = linha.qnt === aceita.qnt && linha.peso === aceita.peso ? aceita.valor : valorDaLinha(linha);
  return { ...linha, valor };
}

/** Whether somebody asks for exactly what an order has, at the same prices. */
export function pedeOMesmo(linhas: LinhaDesejada[], aceitas: Linha[]): boolean {
  const tudo = (todas: (LinhaDesejada | Linha)[]) =>
    todas.map((linha) => `${escolhaDe(linha)} ${linha.qnt} ${linha.peso} ${centavos(linha.valor)}`).sort();
  return isDeepStrictEqual(tudo(linhas), tudo(aceitas));
}
