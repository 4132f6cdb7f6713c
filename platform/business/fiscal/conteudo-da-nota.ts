/*
 * Works out what a receipt declares and refuses it with a Recusa when something needed is wrong or
 * absent. A receipt with an order is rebuilt from that order; any other keeps its drafted lines
 * and gets fresh codes and totals. Both ways look up the fiscal codes in the current catalogue.
 * The checks come last, on the merged result, so they judge the values that the caller gets back.
 */
import type { Categoria } from '../../../app/catalog/categoria';
import type { NotaFiscalProduto } from '../../../app/catalog/nota-fiscal-produto';
import type { Produto } from '../../../app/catalog/produto';
import type { Local } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { cpfCnpjValido, formatarCpfCnpj } from '../../../app/core/forms/cpf-cnpj';
import { Recusa } from '../../../app/core/recusa';
import {
  StatusNotaFiscal,
  TipoNotaFiscal,
  type ClienteNotaFiscal,
  type NotaFiscal,
} from '../../../app/fiscal/nota-fiscal';
import { comValoresDeclarados } from '../../../app/fiscal/valores-da-nota';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { recebido } from '../../../app/reports/faturamento';
import type { Documents } from '../frame/documents';
import type { Stored } from '../frame/plain-values';
import { vale } from '../orders/vale';
import { valoresDoPedido } from './valores-do-pedido';

export type Nota = Stored<NotaFiscal> & { id: string };

/** What a receipt declares: of an order as it stands, or what the staff has drafted. */
export class ConteudoDaNota {
  constructor(private readonly documents: Documents) {}

  /** Refuses a receipt that the tax authority would not accept. */
  completar(local: string, nota: Nota, negocio: Stored<Local>): Nota {
    const conteudo = nota.pedidoId ? this.doPedido(local, nota, negocio) : this.doRascunho(local, nota);
    // The computed content comes last and replaces what the receipt held. Fields it does not name,
    // such as the id, stay.
    const completa = { ...nota, ...conteudo };
    conferir(completa, negocio);
    return completa;
  }

  private doPedido(local: string, { pedidoId }: Nota, { defNotaFiscal }: Stored<Local>): Partial<Nota> {
    const pedido = this.documents.get<Pedido>(`locais/${local}/pedidos/${pedidoId}`);
    if (!pedido || !vale(pedido)) throw new Recusa('O pedido não existe mais.');
    const cliente = clienteDo(pedido);
    // Decides whether conferir will insist on a CPF/CNPJ. A delivery without one is declared as
    // 'presencial' if the business issues receipts without a customer; otherwise it stays
    // 'entrega' and is refused there.
    const entrega = pedido.tipo === TipoPedido.entregar && (cliente.cpfCnpj || !defNotaFiscal?.emiteNFCeSemCliente);
    // A payment without a form counts as cash, and repeated forms are named once: Dinheiro, Pix,
    // Dinheiro becomes "Dinheiro, Pix".
    const formas = recebido(pedido).map(({ fp }) => fp ?? 'Dinheiro');
    return {
      ...valoresDoPedido(pedido, ({ produto }) => this.codigosDe(local, produto)),
      tipoNotaFiscal: TipoNotaFiscal.nfce,
      tipo: entrega ? 'entrega' : 'presencial',
      formaPagamento: [...new Set(formas)].join(', '),
      tipoCartao: pedido.tipoCartao,
      cliente,
      endereco: entrega ? pedido.endereco_entrega : null,
    };
  }

  private doRascunho(local: string, nota: Nota): Partial<Nota> {
    const produtos = nota.produtos.map((linha) => {
      const notaFiscal = this.codigosDe(local, linha.produto);
      // One line without codes refuses the whole draft, and the message names the product to
      // configure.
      if (!notaFiscal) throw new Recusa(`Configure os dados fiscais de ${linha.produto.nome} ou da sua categoria.`);
      return { ...linha, produto: { ...linha.produto, notaFiscal } };
    });
    // The authorized status exists only in this copy, for the calculation. Just products, total
    // and discount are returned, so the receipt does not take that status from here.
    const emitida = { ...nota, produtos, status: StatusNotaFiscal.autorizado } as NotaFiscal;
    const { total, desconto } = comValoresDeclarados(emitida);
    return { produtos, total, desconto };
  }

  /** The codes of a product now: its own, else those of its category. */
  private codigosDe(
    local: string,
    linha: Pick<Produto, 'id' | 'categoria' | 'notaFiscal'>,
  ): NotaFiscalProduto | null | undefined {
    // The catalogue goes before the copy in the line, so corrected codes apply to older orders
    // too. A product deleted since falls back on that copy.
    const produto = this.documents.get<Produto>(`locais/${local}/produtos/${linha.id}`) ?? linha;
    const categoria = produto.categoria?.id;
    return (
      produto.notaFiscal ??
      (categoria ? this.documents.get<Categoria>(`locais/${local}/categorias/${categoria}`)?.notaFiscal : undefined)
    );
  }
}

/**
 * Stops at the first failing check, so the order decides which message the staff sees.
 */
function conferir({ tipoNotaFiscal, tipo, total, cliente, produtos }: Nota, { defNotaFiscal }: Stored<Local>): void {
  if (!defNotaFiscal?.idFocusNFe) throw new Recusa('Envie o certificado digital em Configurações, Nota Fiscal.');
  // One such product is enough. The others may stay in the receipt, as declaracaoDe leaves them
  // out of its items.
  if (!produtos.some(({ produto }) => produto.notaFiscal?.emiteNf)) {
    throw new Recusa('Nenhum produto da nota é emitido em nota fiscal.');
  }
  if (centavos(total) <= 0) throw new Recusa('Não há valor a declarar na nota fiscal.');
  const documento = cliente?.cpfCnpj;
  // A wrong number is refused even where none is required.
  if (documento && !cpfCnpjValido(documento)) throw new Recusa('O CPF/CNPJ do cliente está errado!');
  if (!documento && (tipo === 'entrega' || tipoNotaFiscal === TipoNotaFiscal.nfe)) {
    throw new Recusa('Informe o CPF/CNPJ do cliente.');
  }
}

function clienteDo({ cliente }: Stored<Pedido>): ClienteNotaFiscal {
  const { uid, id, nome = null, celular = null, email = null, cpfCnpj } = cliente ?? {};
  // At most one key is kept, and uid goes before id. A customer with neither is described by his
  // details alone.
  const chave = uid ? { uid } : id ? { id } : {};
  return { ...chave, nome, celular, email, cpfCnpj: formatarCpfCnpj(cpfCnpj) || null, indicadorEstadual: 9 };
}
