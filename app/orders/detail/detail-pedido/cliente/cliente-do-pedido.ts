/*
 * Supplies the customer's block of the open order with contact, address, distance and the word on
 * the fee. Everything is computed from the order that PedidoAberto holds, so it follows each
 * change of it. Address and distance exist for deliveries only.
 */
import { Component, computed, inject } from '@angular/core';
import { temEndereco } from '../../../../core/business-document/endereco';
import { enderecoEmLinhas } from '../../../../core/business-document/endereco-em-linhas';
import { distanciaLegivel } from '../../../../delivery/distancia-legivel';
import { enderecoDoTelefone } from '../../../../core/contatos';
import { abrirLinkExterno } from '../../../../core/device/link-externo';
import { enderecoParaOMapa } from '../../../../delivery/endereco-para-o-mapa';
import { TipoPedido } from '../../../record/pedido';
import { PedidoAberto } from '../pedido-aberto';
import { msgTaxa } from './textos-do-cliente';

/** Who ordered, and where it goes. */
@Component({
  selector: 'cliente-do-pedido',
  templateUrl: './cliente-do-pedido.html',
  styleUrl: './cliente-do-pedido.scss',
})
export class ClienteDoPedido {
  private readonly aberto = inject(PedidoAberto);
  /**
   * Holds only once the order has been read; none of the values below may be evaluated before
   * that.
   */
  private readonly pedido = computed(() => this.aberto.pedido()!);

  protected readonly equipe = this.aberto.equipe;
  protected readonly cliente = computed(() => this.pedido().cliente);
  protected readonly ligar = enderecoDoTelefone;
  private readonly entrega = computed(() => this.pedido().tipo === TipoPedido.entregar);
  /**
   * Undefined for any order that is not a delivery, even if an address is still stored in it.
   */
  protected readonly endereco = computed(() => {
    const { endereco_entrega } = this.pedido();
    return this.entrega() && temEndereco(endereco_entrega) ? enderecoEmLinhas(endereco_entrega) : undefined;
  });
  /**
   * A distance of 0 is treated like a missing one and gives undefined.
   */
  protected readonly distancia = computed(() => {
    const distancia = this.entrega() ? this.pedido().endereco_entrega?.distancia : null;
    return distancia ? distanciaLegivel(distancia) : undefined;
  });
  /** Promised to the customer; the staff has a notice of its own. */
  protected readonly msgTaxa = computed(() =>
    this.equipe() || this.pedido().valor_entrega ? undefined : msgTaxa(this.pedido()),
  );

  /**
   * Needs a delivery address on the order. It works on a copy, so the order keeps its postal code,
   * and URLSearchParams encodes spaces and accents in the query.
   */
  protected abrirMapa(): void {
    // The postal code, which stands nowhere on the screen, might lead elsewhere than the address.
    const query = enderecoParaOMapa({ ...this.pedido().endereco_entrega!, cep: null });
    abrirLinkExterno(`https://www.google.com/maps/search/?${new URLSearchParams({ api: '1', query })}`);
  }
}
