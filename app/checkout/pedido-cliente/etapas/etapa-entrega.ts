/*
 * Lets the customer choose a delivery address or a pickup place and say how many people will eat.
 * The step keeps no order data of its own: choices of place go through EntregaDoPedido, the number
 * of people straight into PedidoEmMontagem. When it opens for a delivery and no address is known,
 * it starts entering one by itself after a short wait.
 */
import { Component, DestroyRef, inject, type OnInit } from '@angular/core';
import type { SelectCustomEvent } from '@ionic/angular';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { addOutline, locationOutline } from 'ionicons/icons';
import type { Endereco } from '../../../core/business-document/endereco';
import { mesmoId } from '../../../core/forms/mesmo-id';
import { rotuloDoLugar, type EnderecoRetirar } from '../../../delivery/endereco-retirar';
import { mesmoEndereco } from '../../../delivery/mesmo-endereco';
import { enderecoEmTexto } from '../../../core/business-document/endereco-em-linhas';
import { ConferenciaDoPedido } from '../conferencia-do-pedido';
import { EntregaDoPedido } from '../entrega-do-pedido';
import { PedidoEmMontagem } from '../pedido-em-montagem';
import { AgendarPedido } from './agendar-pedido';
import { CampoDoPedido } from './campo-do-pedido';
import { ValorDoCampo } from './valor-do-campo';

addIcons({ addOutline, locationOutline });

/** Whoever has no address yet sees for a moment where he is before he enters one. */
const ESPERA_MS = 400;

/** Where the order goes to or is fetched, when, and for how many. */
@Component({
  selector: 'etapa-entrega',
  imports: [AgendarPedido, CampoDoPedido, IonIcon, IonInput, IonSelect, IonSelectOption, ValorDoCampo],
  templateUrl: './etapa-entrega.html',
  styleUrl: './etapa-entrega.scss',
})
export class EtapaEntrega implements OnInit {
  protected readonly montagem = inject(PedidoEmMontagem);
  protected readonly entrega = inject(EntregaDoPedido);
  protected readonly conferencia = inject(ConferenciaDoPedido);

  private readonly fim = inject(DestroyRef);

  protected readonly pedido = this.montagem.pedido;

  /**
   * Ionic's select compares objects by reference unless it is given a comparison, and an equal
   * address may well be another object.
   */
  protected readonly compareEndereco = mesmoEndereco;
  protected readonly compareEnderecoRetirar = mesmoId;
  protected readonly textoDoEndereco = enderecoEmTexto;
  protected readonly rotuloDoLugar = rotuloDoLugar;

  ngOnInit(): void {
    // Checked once, when the step opens: a later change to delivery does not start the address
    // entry from here.
    if (!this.montagem.isEntregar() || this.entrega.enderecos().length) return;
    const espera = setTimeout(() => void this.entrega.cadastrarEndereco(), ESPERA_MS);
    // Whoever leaves the step within the 400 ms must not get the address entry on top of another
    // screen.
    this.fim.onDestroy(() => clearTimeout(espera));
  }

  protected escolherEndereco({ detail }: SelectCustomEvent<Endereco>): void {
    void this.entrega.escolherEndereco(detail.value);
  }

  protected escolherLocal({ detail }: SelectCustomEvent<EnderecoRetirar>): void {
    this.entrega.escolherLocalRetirar(detail.value);
  }

  protected informarPessoas(texto: string | number | null | undefined): void {
    // An emptied field gives '' and is stored as null, not as the 0 that Number('') would make of
    // it; "4" is stored as 4.
    this.montagem.mudar({ qntPessoas: texto ? Number(texto) : null });
    // Marked only after the change, so the order already holds the new number by then.
    this.conferencia.tocar('qntPessoas');
  }
}
