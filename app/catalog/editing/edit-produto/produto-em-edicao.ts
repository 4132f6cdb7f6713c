/*
 * Turns a stored product into the values of the editing form and those values back into what is
 * stored. The two functions mirror each other mainly in the prices: emCampos takes a promotion
 * apart into a regular and a promotional price, and paraGravar puts the promotional one back in
 * the selling price's place and the regular one into the original. On the way back, values whose
 * switch is off are dropped, the subcategory is checked against the category, and texts and
 * ingredient quantities are tidied. Nothing is shared between calls, and neither function changes
 * its argument.
 */
import type { Categoria } from '../../categoria';
import type { ItemIngrediente } from '../../ingrediente';
import { numerar } from '../options/copia-do-grupo';
import type { Produto } from '../../produto';
import type { FormularioDoProduto, ValoresDoProduto } from './formulario-do-produto';

/**
 * The product as the staff edits it. Stored, a price is what the customer pays at the moment; here it is always the
 * regular one, and the promotional price stands beside it.
 */
export function emCampos(produto: Partial<Produto>): FormularioDoProduto['value'] {
  // A promotion reverses the roles of the stored prices. With isPromocao, preco 25,00 and
  // precoOriginal 30,00, the form shows 30,00 as the regular price and 25,00 as the promotional
  // one. If the original is empty, preco serves as both. The consumption prices follow the same
  // rule with their own flag.
  const { isPromocao, preco, precoOriginal, isPromocaoConsumo, precoConsumo, precoOriginalConsumo } = produto;
  // True only when neither flag was ever stored, as in a new product, which then counts as sold in
  // both channels. A stored false is an answer and ends the test: with vendaDelivery false and
  // vendaConsumo missing, both come out false.
  const emTodosOsCanais = (produto.vendaDelivery ?? produto.vendaConsumo ?? null) === null;
  // Each missing field gets a definite value, so even an empty object fills the form. Some
  // switches are derived: possuiSabores follows from a nonzero qntSabores, and aceitaOpcoes needs
  // at least one group besides its stored flag, unless there are flavours. Promotional prices and
  // end dates are shown only while their promotion is on.
  return {
    imagem: produto.imagem ?? null,
    nome: produto.nome ?? '',
    categoria: produto.categoria?.id ?? null,
    subcategoria: produto.subcategoria?.id ?? null,
    codigoInterno: produto.codigoInterno ?? null,
    detalhes: produto.detalhes ?? null,

    vendaDelivery: emTodosOsCanais || Boolean(produto.vendaDelivery),
    vendaConsumo: emTodosOsCanais || Boolean(produto.vendaConsumo),
    vendaInterna: Boolean(produto.vendaInterna),

    preco: (isPromocao && precoOriginal) || (preco ?? null),
    precoDiferenteConsumo: Boolean(produto.precoDiferenteConsumo),
    precoConsumo: (isPromocaoConsumo && precoOriginalConsumo) || (precoConsumo ?? null),
    precoCusto: produto.precoCusto ?? null,
    isPromocao: Boolean(isPromocao),
    precoPromocional: (isPromocao && preco) || null,
    dataTerminoPromocao: (isPromocao && produto.dataTerminoPromocao) || null,
    isPromocaoConsumo: Boolean(isPromocaoConsumo),
    precoPromocionalConsumo: (isPromocaoConsumo && precoConsumo) || null,
    dataTerminoPromocaoConsumo: (isPromocaoConsumo && produto.dataTerminoPromocaoConsumo) || null,

    medida: produto.medida ?? null,
    minPeso: produto.minPeso ?? null,
    maxPeso: produto.maxPeso ?? null,

    possuiSabores: Boolean(produto.qntSabores),
    somarPrecoSabores: Boolean(produto.somarPrecoSabores),
    qntMinSabores: produto.qntMinSabores ?? null,
    qntSabores: produto.qntSabores ?? null,
    // Flavours are an option group.
    aceitaOpcoes: Boolean((produto.aceitaOpcoes && produto.opcoes?.length) || produto.qntSabores),
    opcoes: produto.opcoes ?? [],

    aceitaIngredientes: Boolean(produto.aceitaIngredientes),
    aceitaAdicionais: Boolean(produto.aceitaAdicionais),
    ingredientes: produto.ingredientes ?? [],

    destaque: Boolean(produto.destaque),
    podeRepetirDestaque: Boolean(produto.podeRepetirDestaque),
    qntPessoas: Boolean(produto.qntPessoas),
    ocultaObs: Boolean(produto.ocultaObs),
    combo: Boolean(produto.combo),
  };
}

/** What is stored of it. The picture, the sale hours and the fiscal codes have ways of their own. */
export function paraGravar(valores: ValoresDoProduto, categoria: Categoria): Partial<Produto> {
  const { isPromocao, isPromocaoConsumo, vendaDelivery, vendaConsumo, precoDiferenteConsumo } = valores;
  const { aceitaOpcoes, possuiSabores, aceitaIngredientes, destaque } = valores;
  // Sold everywhere at one price, it keeps no other that might come back unseen.
  const precoConsumo = precoDiferenteConsumo || !vendaDelivery || !vendaConsumo ? valores.precoConsumo || null : null;
  // The reverse of emCampos: with a regular price of 30,00 and a promotional one of 25,00, preco
  // becomes 25,00 and precoOriginal 30,00; without a promotion precoOriginal is null. The
  // assertions on preco and medida check nothing at run time, so the form must have been validated
  // before. Switches that are off clear what hangs on them: options and ingredients become empty
  // lists, qntSabores null and podeRepetirDestaque false.
  return {
    nome: valores.nome,
    ...lugarNoCardapio(categoria, valores.subcategoria),
    codigoInterno: valores.codigoInterno || null,
    detalhes: semSobras(valores.detalhes),

    vendaDelivery,
    vendaConsumo,
    vendaInterna: valores.vendaInterna,

    isPromocao,
    preco: (isPromocao ? valores.precoPromocional : valores.preco)!,
    precoOriginal: isPromocao ? valores.preco : null,
    dataTerminoPromocao: valores.dataTerminoPromocao || null,
    precoDiferenteConsumo,
    isPromocaoConsumo,
    precoConsumo: isPromocaoConsumo ? valores.precoPromocionalConsumo : precoConsumo,
    precoOriginalConsumo: isPromocaoConsumo ? precoConsumo : null,
    dataTerminoPromocaoConsumo: valores.dataTerminoPromocaoConsumo || null,
    precoCusto: valores.precoCusto,

    medida: valores.medida!,
    minPeso: valores.minPeso,
    maxPeso: valores.maxPeso,

    qntSabores: (possuiSabores && valores.qntSabores) || null,
    qntMinSabores: valores.qntMinSabores,
    somarPrecoSabores: valores.somarPrecoSabores,
    aceitaOpcoes,
    opcoes: aceitaOpcoes ? numerar(valores.opcoes) : [],
    aceitaIngredientes,
    ingredientes: aceitaIngredientes ? numerar(valores.ingredientes.map(comoPadrao)) : [],
    aceitaAdicionais: valores.aceitaAdicionais,

    destaque,
    podeRepetirDestaque: destaque && valores.podeRepetirDestaque,
    qntPessoas: valores.qntPessoas,
    ocultaObs: valores.ocultaObs,
    combo: valores.combo,
  };
}

/** A subcategory counts only in its own category. */
function lugarNoCardapio(
  { id, descricao, aceitaIngredientes, exibeSubcategorias, subcategorias }: Categoria,
  escolhida: string | null,
): Pick<Produto, 'categoria' | 'subcategoria'> {
  // An id left over from a category chosen before is not found here, and a category that does not
  // show subcategories is not searched at all.
  const subcategoria = exibeSubcategorias && subcategorias.find((sub) => sub.id === escolhida);
  // Both misses, false and undefined, end as null. Of the category only three fields are copied,
  // so its list of subcategories is not stored within the product.
  return {
    categoria: { id, descricao, aceitaIngredientes: aceitaIngredientes || null },
    subcategoria: subcategoria || null,
  };
}

/** Old texts may hold the word that programs write for nothing. */
function semSobras(html: string | null): string | null {
  // A null text skips the whole chain. The word goes before the trimming, so that the spaces
  // around it do not remain as a text.
  const texto = html?.replaceAll('undefined', '').trim();
  // An emptied rich text field commonly leaves a lone line break behind, which counts as no text.
  // So 'undefined<br>' is stored as null, too.
  return !texto || texto === '<br>' ? null : texto;
}

/** What the menu says is the usual quantity. */
function comoPadrao(item: ItemIngrediente): ItemIngrediente {
  // A copy, so the item held by the form stays as it is. With qnt 2, default becomes 2, whatever
  // it was before.
  return { ...item, default: item.qnt };
}
