import { inject, Injectable, signal } from '@angular/core';
import { novoCliente, type Usuario } from '../../../accounts/usuario';
import { MsgService } from '../../../core/messages/msg.service';
import { ClienteService } from '../../../customers/cliente.service';
import { chaveDoCliente } from '../../record/chave-do-cliente';
import type { ClientePedido, Pedido } from '../../record/pedido';
import { EnderecoDaEntrega } from './endereco-da-entrega';
import { PedidoEmEdicao } from './pedido-em-edicao';
import { TaxaDaEntrega } from './taxa-da-entrega';

/** For whom the order is. Whoever is new is entered in the register when the order is saved. */
@Injectable()
export class ClienteDaEdicao {
  private readonly edicao = inject(PedidoEmEdicao);
  private readonly endereco = inject(EnderecoDaEntrega);
  private readonly taxa = inject(TaxaDaEntrega);
  private readonly clienteService = inject(ClienteService);
  private readonly msgService = inject(MsgService);

  /** The order is for somebody already, whose data are being changed. */
  readonly alterando = signal(false);

  async escolherCliente(cliente: Usuario): Promise<void> {
    this.edicao.cliente.set(cliente);
    this.edicao.mudarCliente(copiaDe(cliente));
    this.edicao.vista.set('resumo');
    if (this.edicao.isEntregar()) await this.endereco.definirEndereco();
  }

  /** The customer of a stored order, as the register knows him now. */
  async buscarCliente({ id, cliente }: Pedido): Promise<void> {
    const guardado = await this.clienteService.buscar(chaveDoCliente(cliente)!);
    const atual = this.edicao.pedido();
    if (!guardado || !atual?.cliente || atual.id !== id || this.edicao.vista() !== 'resumo') return;
    this.edicao.cliente.set(guardado);
    const { celular } = atual.cliente;
    // For this order he may want to be called elsewhere than at the number of his account.
    const paraEste = guardado.uid && celular ? { celular } : {};
    this.edicao.mudarCliente({ ...atual.cliente, ...copiaDe(guardado), ...paraEste });
  }

  /** What was searched for is the name, unless it is a number. */
  adicionarCliente(procurado = ''): void {
    this.edicao.cliente.set(novoCliente());
    this.edicao.mudarCliente(procurado && !/\d/.test(procurado) ? { nome: procurado } : {});
    if (this.edicao.isEntregar()) this.endereco.esvaziar();
    this.alterando.set(false);
    this.edicao.vista.set('formulario');
  }

  alterarCliente(): void {
    const { endereco_entrega } = this.edicao.pedido()!;
    if (this.edicao.isEntregar() && (!endereco_entrega || this.edicao.taxaPorKm())) {
      // A distance belongs to a place on the map, which typing cannot change.
      if (this.edicao.form.controls.endereco.value) this.msgService.exibirToast('Preencha o endereço novamente.');
      this.endereco.esvaziar();
    }
    this.alterando.set(true);
    this.edicao.vista.set('formulario');
  }

  async removerCliente(): Promise<void> {
    this.edicao.semCliente();
    await this.taxa.alterarStEntrega();
  }

  /** Enters the customer in the register, or brings what it knows up to date. The order then names him. */
  async salvarCliente(): Promise<void> {
    const { cliente: copia } = this.edicao.pedido()!;
    if (this.edicao.simples() || !copia?.nome) return;
    // His record may still be on its way; without it he would be entered a second time.
    const registro = this.edicao.cliente() ?? (copia.id ? await this.clienteService.buscar(copia.id) : null);
    // A customer who has never signed up has an account all the same, by which he finds his order.
    if (copia.uid && !registro) return;
    const celularDoPedido = copia.celular || null;
    const cliente: Usuario = {
      ...(registro ?? novoCliente()),
      nome: copia.nome,
      celular: (registro?.uid && registro.celular) || celularDoPedido,
    };
    const endereco = this.edicao.isEntregar() ? this.edicao.pedido()!.endereco_entrega : null;
    const primeiro = endereco && !cliente.enderecos?.length ? { enderecos: [endereco] } : {};
    if (chaveDoCliente(cliente)) {
      const { uid, id, nome, celular } = cliente;
      await this.clienteService.atualizar({ uid, id, nome, celular, ...primeiro });
      Object.assign(cliente, primeiro);
      if (endereco) await this.endereco.guardarAlterado();
    } else {
      Object.assign(cliente, primeiro);
      await this.clienteService.cadastrar(cliente);
    }
    this.edicao.cliente.set(cliente);
    this.edicao.mudarCliente({ ...copia, celular: celularDoPedido, ...chaveDe(cliente) });
  }
}

/** What an order remembers of its customer. */
function copiaDe(cliente: Usuario): ClientePedido {
  const { nome, celular, email } = cliente;
  return { ...chaveDe(cliente), nome, celular, ...(email && { email }) };
}

function chaveDe({ uid, id }: Usuario): ClientePedido {
  if (uid) return { uid };
  return id ? { id } : {};
}
