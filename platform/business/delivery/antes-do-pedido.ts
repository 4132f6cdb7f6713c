import { PermissaoMenu, type Usuario } from '../../../app/accounts/usuario';
import type { Endereco } from '../../../app/core/business-document/endereco';
import { enderecoEmLinhas } from '../../../app/core/business-document/endereco-em-linhas';
import { nomeDeLugar } from '../../../app/delivery/nome-de-lugar';
import type { TaxaEntrega } from '../../../app/delivery/taxa-entrega';
import type { CorrecaoDoPedido, Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import { textosEmUmaLinha } from '../frame/em-uma-linha';
import { storedTime } from '../frame/plain-values';
import { aparece } from '../orders/com-a-loja';

/** The next order of a customer may come weeks later. */
const LEMBRADA_MS = 30 * 24 * 60 * 60 * 1000;

/** As it is written into the orders that it leads to. */
type Lembrada = Pick<CorrecaoDoPedido, 'nome' | 'oQue' | 'era'> & { data: string };

/**
 * Before there is an order, the staff can change where its customer will have it brought, or for how much. He may not notice, or have
 * asked for it: the order tells who did.
 */
export function antesDoPedido({ duties, equipe, memory }: Business): void {
  const doEndereco = (local: string, uid: string | undefined, endereco: Endereco) =>
    `antes-do-pedido/${local}/${uid}/${escrito(endereco)}`;
  const doBairro = (local: string, bairro: string | null | undefined) =>
    `antes-do-pedido/${local}/${nomeDeLugar(bairro)}`;

  duties.follow<Usuario>('usuarios', ({ before, after, byClient, id, local, time, uid }) => {
    if (!byClient || uid === id || !before?.uid || !after) return;
    const [eram, sao] = [before.enderecos ?? [], after.enderecos ?? []];
    const faltaEm = (lista: Endereco[]) => (um: Endereco) => !lista.some((outro) => escrito(outro) === escrito(um));
    const anterior = eram.find(faltaEm(sao)) ?? eram[0];
    if (!anterior) return;
    const mudanca: Lembrada = {
      nome: equipe.nome(local, uid),
      data: time.toISOString(),
      oQue: 'endereco',
      era: escrito(anterior),
    };
    for (const novo of sao.filter(faltaEm(eram))) memory.set(doEndereco(local, id, novo), mudanca);
  });

  duties.follow<TaxaEntrega>('taxas_entrega', ({ after, byClient, local, time, uid }) => {
    if (!byClient || !after) return;
    const chave = doBairro(local, after.bairro);
    // Whoever looks after the fees answers for them.
    if (equipe.pode(local, uid, PermissaoMenu.taxas)) return memory.remove(chave);
    const nome = equipe.nome(local, uid);
    memory.set(chave, { nome, data: time.toISOString(), oQue: 'taxa', era: 'a confirmar' } satisfies Lembrada);
  });

  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local, time } = change;
    const { cliente, cliente_solicitou, endereco_entrega } = after;
    if (!cliente_solicitou || !endereco_entrega || !aparece(after) || (before && aparece(before))) return;
    const chaves = [doEndereco(local, cliente?.uid, endereco_entrega), doBairro(local, endereco_entrega.bairro)];
    const correcoes = chaves
      .flatMap((chave) => memory.get<Lembrada>(chave) ?? [])
      .map((lembrada) => ({ ...lembrada, data: storedTime(new Date(lembrada.data)) }))
      .filter(({ data }) => Number(time) - Number(data) < LEMBRADA_MS);
    if (correcoes.length) change.set({ correcoes });
  });
}

/** Without the town, which an order gets from the business where it is missing. */
function escrito(endereco: Endereco): string {
  return enderecoEmLinhas(textosEmUmaLinha({ ...endereco, cidade: null, uf: null })).join(', ');
}
