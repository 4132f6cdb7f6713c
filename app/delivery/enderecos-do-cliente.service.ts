import { Injectable } from '@angular/core';
import { doc, runTransaction } from 'firebase/firestore';
import type { Usuario } from '../accounts/usuario';
import type { Endereco } from '../core/business-document/endereco';
import { LocalService } from '../core/business-document/local.service';
import { paraDocumento } from '../core/data/documento';
import { chaveDoCliente } from '../orders/record/chave-do-cliente';
import { guardarEndereco } from './guardar-endereco';

/** The addresses that a customer keeps (`enderecos` of the person's document). */
@Injectable({ providedIn: 'root' })
export class EnderecosDoClienteService {
  constructor(private readonly localService: LocalService) {}

  /** Stores a new or edited address, which then also stands in the given customer's list. */
  async guardar(cliente: Usuario, endereco: Endereco, anterior?: Endereco, index?: number): Promise<void> {
    cliente.enderecos = await this.alterar(cliente, (guardados) =>
      guardarEndereco(guardados, endereco, anterior, index),
    );
  }

  /** Changes the stored list, so what another device has saved meanwhile is not lost. Gives the new list. */
  alterar(cliente: Usuario, mudar: (guardados: Endereco[]) => Endereco[]): Promise<Endereco[]> {
    const documento = doc(this.localService.colecao('usuarios'), chaveDoCliente(cliente)!);
    return runTransaction(documento.firestore, async (transacao) => {
      const guardados = (await transacao.get(documento)).get('enderecos') as Endereco[] | null | undefined;
      const enderecos = mudar(guardados ?? []);
      transacao.update(documento, paraDocumento({ enderecos }));
      return enderecos;
    });
  }
}
