/*
 * Turns a stored receipt into XML files, as UTF-8 bytes under their file names. The markup is put
 * together from nested strings: campo writes a single value and escapes it, while grupo wraps
 * parts that are already markup and escapes nothing. Free text from a receipt therefore has to go
 * through campo.
 */
import type { NotaNoProvedor } from './provedor';

/** The files of one receipt by their names: the receipt itself, and what cancelled it. */
export function arquivosXml(nota: NotaNoProvedor): Record<string, Uint8Array> {
  // Expects a receipt that has a chave, because both file names start with it. A refused one has
  // an empty chave; doPeriodo in provedor.ts leaves those out.
  const { chave, cancelamento } = nota;
  const escrever = (xml: string) => new TextEncoder().encode(`<?xml version="1.0" encoding="UTF-8"?>${xml}`);
  // Without a cancellation time the spread adds nothing, and the result holds one file.
  return {
    [`${chave}-nfe.xml`]: escrever(xmlDaNota(nota)),
    ...(cancelamento && { [`${chave}-can.xml`]: escrever(xmlDoCancelamento(chave, cancelamento)) }),
  };
}

function xmlDaNota({ chave, serie, numero, hora, contingencia, declaracao }: NotaNoProvedor): string {
  const { modelo, teste, emitente, destinatario, itens, entrega, desconto, total } = declaracao;
  // The model (55 or 65) and the emission type (9 or 1) follow the same choices as the digits
  // inside chave, so they must change together with emitir and chaveDeAcesso.
  const identificacao = grupo('ide', [
    campo('mod', modelo === 'NF-e' ? 55 : 65),
    campo('serie', serie),
    campo('nNF', numero),
    campo('dhEmi', hora),
    campo('tpEmis', contingencia ? 9 : 1),
    campo('tpAmb', teste ? 2 : 1),
  ]);
  const produtos = itens.map(({ nome, quantidade, unidade, valor, ncm, cfop }, i) => {
    const produto = [
      campo('xProd', nome),
      campo('NCM', ncm),
      campo('CFOP', cfop),
      campo('uCom', unidade),
      campo('qCom', quantidade),
      campo('vProd', valor.toFixed(2)),
    ];
    // Items count from 1. The space before the attribute matters, since grupo puts the attributes
    // directly after the tag name.
    return grupo('det', [grupo('prod', produto)], ` nItem="${i + 1}"`);
  });
  const valores = [
    campo('vFrete', entrega.toFixed(2)),
    campo('vDesc', desconto.toFixed(2)),
    campo('vNF', total.toFixed(2)),
  ];
  const nota = [
    identificacao,
    pessoa('emit', emitente.cnpj, emitente.razaoSocial),
    destinatario ? pessoa('dest', destinatario.documento, destinatario.nome) : '',
    ...produtos,
    grupo('total', [grupo('ICMSTot', valores)]),
  ];
  return grupo('NFe', [grupo('infNFe', nota, ` Id="NFe${chave}"`)], ' xmlns="http://www.portalfiscal.inf.br/nfe"');
}

function xmlDoCancelamento(chave: string, hora: string): string {
  const evento = [campo('chNFe', chave), campo('dhEvento', hora), campo('tpEvento', 110111)];
  return grupo('evento', [grupo('infEvento', evento)]);
}

function pessoa(papel: string, documento: string, nome: string): string {
  // Punctuation goes first, so that the length decides the tag: 11 digits give CPF, 14 give CNPJ.
  const digitos = documento.replace(/\D/g, '');
  return grupo(papel, [campo(digitos.length > 11 ? 'CNPJ' : 'CPF', digitos), campo('xNome', nome)]);
}

function grupo(nome: string, partes: string[], atributos = ''): string {
  return `<${nome}${atributos}>${partes.join('')}</${nome}>`;
}

function campo(nome: string, valor: string | number): string {
  // A single pass replaces these signs, so the ampersands it writes are not escaped again. Quotes
  // stay as they are, which suits element text but not attribute values.
  const texto = String(valor).replace(/[<>&]/g, (sinal) => `&#${sinal.charCodeAt(0)};`);
  return grupo(nome, [texto]);
}
