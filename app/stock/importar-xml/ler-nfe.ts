import { lerItemDaNfe, type ItemDaNfe, type NotaDeCompra } from '../nota-de-compra';

/** Reads an authorised invoice, an NF-e. Throws for everything else, also for one that breaks off. */
export function lerNfe(xml: string): Omit<NotaDeCompra, 'arquivo'> {
  const documento = new DOMParser().parseFromString(xml, 'text/xml');
  // The browser keeps what it could read, and puts what is wrong into it.
  if (documento.querySelector('parsererror')) throw new Error('O XML está incompleto.');
  const nota = filho(filho(filho(documento, 'nfeProc'), 'NFe'), 'infNFe');
  const dataNotaFiscal = texto(filho(nota, 'ide'), 'dhSaiEnt');
  if (Number.isNaN(Date.parse(dataNotaFiscal))) throw new Error(`Não é uma data: ${dataNotaFiscal}`);
  const produtos = filhos(nota, 'det').map((item) => lerItemDaNfe(lerProduto(filho(item, 'prod'))));
  if (!produtos.length) throw new Error('A nota não tem produtos.');
  return { produtos, dataNotaFiscal, chave: /\d{44}/.exec(nota.getAttribute('Id') ?? '')?.[0] };
}

function lerProduto(produto: Element): ItemDaNfe {
  return {
    xProd: texto(produto, 'xProd'),
    uCom: texto(produto, 'uCom'),
    qCom: texto(produto, 'qCom'),
    vUnCom: texto(produto, 'vUnCom'),
  };
}

function texto(pai: Element, nome: string): string {
  return filho(pai, nome).textContent ?? '';
}

function filho(pai: Element | Document, nome: string): Element {
  const [primeiro] = filhos(pai, nome);
  if (!primeiro) throw new Error(`Falta ${nome}.`);
  return primeiro;
}

function filhos(pai: Element | Document, nome: string): Element[] {
  return [...pai.children].filter((elemento) => elemento.nodeName === nome);
}
