import type { Usuario } from '../../../app/accounts/usuario';
import type { Alteracao } from '../../../app/core/business-document/alteracao';
import type { Endereco } from '../../../app/core/business-document/endereco';
import { enderecoEmLinhas } from '../../../app/core/business-document/endereco-em-linhas';
import { dinheiro } from '../../../app/core/dinheiro';
import type { TaxaEntrega } from '../../../app/delivery/taxa-entrega';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { TipoPedido, type CorrecaoDoPedido, type Pedido } from '../../../app/orders/record/pedido';
import { anotarAlteracao } from '../anotar-alteracao';
import type { Business } from '../business';
import { textosEmUmaLinha } from '../frame/em-uma-linha';
import type { Stored } from '../frame/plain-values';
import { aparece } from '../orders/com-a-loja';

/**
 * Before there is an order, the staff can change where its customer will have it brought, or for how much. Who did stands beside
 * his addresses, or the fee.
 */
export function antesDoPedido(business: Business): void {
  const { documents, duties, equipe, memory } = business;

  duties.follow<TaxaEntrega>('taxas_entrega', (change) => {
    const [era, agora] = [change.before, change.after].map((taxa) => (taxa ? [taxaEscrita(taxa)] : []));
    anotarAlteracao(business, change, `taxas_entrega/${change.id}`, era!, agora!);
  });

  duties.follow<Usuario>('usuarios', (change) => {
    const { before, after, id, uid } = change;
    // What he changes himself, and what he has said when he was entered, is his own word.
    if (!uid || uid === id || !before) return;
    const [eram, sao] = [before, after].map((cliente) => (cliente?.enderecos ?? []).map(escrito));
    anotarAlteracao(business, change, `usuarios/${id}`, eram!, sao!);
  });

  // He may not notice, or somebody else calls in his name, and a colleague takes the order: the first one that goes there tells.
  duties.follow<Pedido>('pedidos', ({ before, after, local, path, uid }) => {
    const cliente = chaveDoCliente(after?.cliente);
    const onde = destino(after);
    if (!cliente || !onde || onde === destino(before)) return;
    const correcoes = documents
      .find<Alteracao>(`locais/${local}/usuarios/${cliente}/alteracoes`)
      .filter(({ id, agora }) => agora.includes(onde) && memory.once(`endereco-contado/${id}`))
      // Whoever enters the order is named in it.
      .filter(({ nome }) => nome !== equipe.nome(local, uid))
      .map(({ nome, data, era }): Stored<CorrecaoDoPedido> => ({ nome, data, oQue: 'endereco', era: era.join('; ') }));
    if (correcoes.length) documents.update(path, { correcoes: [...(after!.correcoes ?? []), ...correcoes] });
  });
}

/** Where the staff sees that it has to be brought. */
function destino(pedido: Stored<Pedido> | undefined): string {
  const { endereco_entrega, tipo } = pedido ?? {};
  return endereco_entrega && tipo === TipoPedido.entregar && aparece(pedido!) ? escrito(endereco_entrega) : '';
}

/** Without the town, which an order gets from the business where it is missing. */
function escrito(endereco: Endereco): string {
  return enderecoEmLinhas(textosEmUmaLinha({ ...endereco, cidade: null, uf: null })).join(', ');
}

/** "Centro R$ 5,00" */
function taxaEscrita({ bairro, valor }: Stored<TaxaEntrega>): string {
  return `${bairro} ${dinheiro(valor)}`;
}
