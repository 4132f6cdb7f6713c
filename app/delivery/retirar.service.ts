import { Injectable } from '@angular/core';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe } from '../core/data/colecao';
import type { EnderecoRetirar } from './endereco-retirar';

/** The places where customers fetch their orders. */
@Injectable({ providedIn: 'root' })
export class RetirarService {
  private readonly colecao = colecaoDe<EnderecoRetirar>(this.localService, 'enderecos_retirar');

  readonly cadastrar = this.colecao.cadastrar;
  readonly atualizar = this.colecao.atualizar;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly listar = () => this.colecao.listar();

  constructor(private readonly localService: LocalService) {}
}
