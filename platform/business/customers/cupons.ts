import { enderecoEmTexto } from '../../../app/core/business-document/endereco-em-linhas';
import type { Local } from '../../../app/core/business-document/local';
import { diaEm } from '../../../app/core/time/fuso';
import { Recusa } from '../../../app/core/recusa';
import { TipoCupom, type Cupom } from '../../../app/customers/cupom';
import { mensagemDoCupom } from '../../../app/customers/mensagem-do-cupom';
import { porta } from '../../../app/delivery/porta';
import { chaveDoCliente } from '../../../app/orders/record/chave-do-cliente';
import { TipoPedido, type Pedido } from '../../../app/orders/record/pedido';
import type { Business } from '../business';
import type { Memory } from '../frame/memory';
import type { Data } from '../frame/plain-values';
import { peloCliente } from '../orders/pelo-cliente';
import { vale } from '../orders/vale';
import { celularReal } from './celular';
import { clienteDoPedido } from './cliente-do-pedido';

/** The coupon that an order has used, and the document that tells of it. */
interface Uso {
  cupom: string;
  id: string;
}

export function usoDoCupom(memory: Memory, local: string, pedido: string): Uso | undefined {
  return memory.get<Uso>(chaveDoUso(local, pedido));
}

function chaveDoUso(local: string, pedido: string): string {
  return `uso-do-cupom/locais/${local}/pedidos/${pedido}`;
}

/** Those who have made a coupon or changed it, by name. Customers read the coupon itself. */
function chaveDosAutores(local: string, cupom: string): string {
  return `autores-do-cupom/locais/${local}/cupons_desconto/${cupom}`;
}

/** Counts the uses of coupons, and tells the customers about them. */
export function cupons({ documents, duties, equipe, memory, push }: Business): void {
  duties.keep('cupons_desconto', ['qntUtilizado', 'cadastro']);
  // Two managers may make one each in the same moment.
  duties.refuse<Cupom>('cupons_desconto', ({ before, after, id, local }) => {
    const emVigor = (cupom?: Cupom) => !!cupom?.on && cupom.tipo === TipoCupom.auto;
    if (!emVigor(after) || emVigor(before)) return;
    const automaticos = { where: { on: true, tipo: TipoCupom.auto } };
    const outros = documents.find<Cupom>(`locais/${local}/cupons_desconto`, automaticos);
    if (outros.some((outro) => outro.id !== id)) throw new Recusa('Já possui cupom de desconto automático!');
  });
  duties.complete<Cupom>('cupons_desconto', (change) => {
    if (!change.before) change.set({ cadastro: change.time, qntUtilizado: 0 });
  });

  duties.follow<Cupom>('cupons_desconto', ({ after, byClient, id, local, uid }) => {
    const chave = chaveDosAutores(local, id);
    const nomes = [...(memory.get<string[]>(chave) ?? []), equipe.nome(local, uid)];
    if (!after) memory.remove(chave);
    else if (byClient) memory.set(chave, [...new Set(nomes)]);
  });
  // Once the coupon is deleted, nothing else tells who has given so much off.
  duties.keep<Pedido>('pedidos', ['autoresDoCupom']);
  duties.complete<Pedido>('pedidos', (change) => {
    const { before, after, local } = change;
    // Its customer may still choose another one, or have it on more.
    if (before && vale(before) && !peloCliente(equipe, change)) return;
    const autores = after.cupomId ? memory.get<string[]>(chaveDosAutores(local, after.cupomId)) : undefined;
    const mesmo = before?.cupomId === after.cupomId;
    change.set({ autoresDoCupom: autores ?? (mesmo ? before?.autoresDoCupom : undefined) });
  });

  duties.follow<Cupom>('cupons_desconto', ({ before, after, id, local, path, time }) => {
    if (!after) return;
    const { on, notificacao, notificarDenovo, msgNotificacao, primeiraCompra: soNovos } = after;
    if (!notificarDenovo && (before || !on || !notificacao)) return;
    const { nome, timezone } = documents.get<Partial<Local>>(`locais/${local}`) ?? {};
    const hoje = diaEm(time, timezone);
    const body = msgNotificacao || mensagemDoCupom(after, hoje).trim();
    push.enviarAosClientes(local, { title: nome ?? 'Cupom de desconto', body, tipo: 'cupom', cupomId: id, soNovos });
    // The next request is noticed only when this one is gone.
    if (notificarDenovo) documents.update(path, { notificarDenovo: false });
  });

  duties.follow<Pedido>('pedidos', ({ before, after, local, id: pedido, time }) => {
    const chave = chaveDoUso(local, pedido);
    // Whoever deletes an order only tidies up.
    if (!after) return memory.remove(chave);
    const anterior = usoDoCupom(memory, local, pedido);
    const cupom = (vale(after) && after.cupomId) || undefined;
    // The next order with another phone finds it under that one.
    const trocouCelular = cupom && before?.cliente?.celular !== after.cliente?.celular;
    if (anterior?.cupom === cupom && !trocouCelular) return;
    if (anterior) {
      // The order has come to nothing, or its customer has taken the coupon off.
      somar(local, anterior.cupom, -1);
      documents.remove(`locais/${local}/cupons_desconto/${anterior.cupom}/clientes/${anterior.id}`);
      memory.remove(chave);
    }
    const usado = cupom && somar(local, cupom, 1);
    if (!usado) return;
    const id = documents.newId();
    const uso = { ...quem(local, after), ...onde(usado, after), uso: time };
    documents.set(`locais/${local}/cupons_desconto/${cupom}/clientes/${id}`, uso);
    memory.set(chave, { cupom, id } satisfies Uso);
  });

  function somar(local: string, id: string, usos: number): Cupom | undefined {
    const caminho = `locais/${local}/cupons_desconto/${id}`;
    const cupom = documents.get<Cupom>(caminho);
    if (cupom) documents.update(caminho, { qntUtilizado: Math.max((cupom.qntUtilizado ?? 0) + usos, 0) });
    return cupom;
  }

  /** Whoever thinks up another phone to have such a coupon again still has the order brought to his door. */
  function onde({ primeiraCompra, limiteUsoCliente }: Cupom, { tipo, endereco_entrega }: Pedido): Data {
    const contaClientes = primeiraCompra || Number(limiteUsoCliente) > 0;
    if (!contaClientes || tipo !== TipoPedido.entregar || !endereco_entrega) return {};
    return { endereco: enderecoEmTexto(endereco_entrega), porta: porta(endereco_entrega) };
  }

  function quem(local: string, { cliente }: Pedido): Data {
    const uid = chaveDoCliente(cliente) ?? null;
    const usuario = clienteDoPedido(documents, local, cliente);
    const { nome = null, email = null } = { ...cliente, ...usuario };
    // As it stands on the order, where he wants to be called.
    return { uid, nome, email, celular: celularReal(cliente?.celular) ?? celularReal(usuario?.celular) ?? null };
  }
}
