import { Injectable } from '@angular/core';
import { distinctUntilChanged, map, of, switchMap, type Observable } from 'rxjs';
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

  /** The places among which an order names one, live; none while all are fetched from the business itself. */
  readonly oferecidos = (): Observable<EnderecoRetirar[]> =>
    this.localService.local$.pipe(
      map((local) => Boolean(local?.config?.variosLocaisRetirar && local.config.retirar)),
      distinctUntilChanged(),
      switchMap((varios) => (varios ? this.listar() : of([]))),
    );

  constructor(private readonly localService: LocalService) {}
}
