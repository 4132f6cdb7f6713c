import { Injectable } from '@angular/core';
import { filter, firstValueFrom, shareReplay, startWith, switchMap, take, tap, type Observable } from 'rxjs';
import type { Usuario } from '../accounts/usuario';
import type { Endereco } from '../core/business-document/endereco';
import type { Local } from '../core/business-document/local';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Mudanca } from '../core/data/colecao';
import { insistir } from '../core/data/insistir';
import { comPrazo } from '../core/data/prazo';
import { numero } from '../core/dinheiro';
import { TimeService } from '../core/time/time.service';
import { StatusEntrega, type Pedido } from '../orders/record/pedido';
import { EnderecosDoClienteService } from './enderecos-do-cliente.service';
import { LocalizacaoService } from './localizacao.service';
import { mesmoEndereco } from './mesmo-endereco';
import { taxaDoBairro } from './taxa-do-bairro';
import { taxaPelaDistancia, taxaPeloBairro } from './taxa-do-pedido';
import type { TaxaEntrega } from './taxa-entrega';
import { trocarTaxa } from './trocar-taxa';

/**
 * Owns the fee table of the neighbourhoods and finds what the delivery of an order costs. The fee operations change the
 * order they are given and store nothing.
 */
@Injectable({ providedIn: 'root' })
export class TaxaService {
  private readonly colecao = colecaoDe<TaxaEntrega>(this.localService, 'taxas_entrega');

  /** Every row as stored, live. */
  readonly buscarTodos = () => this.colecao.listar();
  readonly buscarPorId = this.colecao.buscarPorId;
  readonly excluir = this.colecao.excluir;

  private readonly tabela$: Observable<TaxaEntrega[] | undefined>;
  private tabela?: readonly TaxaEntrega[];

  constructor(
    private readonly timeService: TimeService,
    private readonly localService: LocalService,
    private readonly localizacaoService: LocalizacaoService,
    private readonly enderecosDoCliente: EnderecosDoClienteService,
  ) {
    this.tabela$ = localService.id$.pipe(
      // The fees of one business never stand in for those of the next one.
      switchMap(() => this.buscarTodos().pipe(startWith(undefined))),
      insistir(),
      tap((taxas) => (this.tabela = taxas)),
      shareReplay(1),
    );
  }

  /** The fee table, live; undefined until it has arrived. */
  get bairros(): readonly TaxaEntrega[] | undefined {
    return this.tabela;
  }

  /** Starts to follow the fee table, for as long as the app runs. Whatever needs the table does this by itself. */
  listarBairros(): void {
    this.tabela$.pipe(take(1)).subscribe();
  }

  /** Stores a new row. The back end lets it replace one of the same neighbourhood. */
  readonly cadastrar = this.colecao.cadastrar;

  /** Writes the given members and leaves the others as stored. Fails when the row is gone. */
  async atualizar(taxa: Mudanca<TaxaEntrega>): Promise<void> {
    await this.colecao.atualizar({ ...taxa, dataAtualizacao: await this.timeService.getTimestamp() });
  }

  /** The row of an address; waits for the table if it has not arrived yet. */
  async buscarTaxaPorBairro(endereco: Endereco | null | undefined): Promise<TaxaEntrega | undefined> {
    this.listarBairros();
    const taxas = await comPrazo(firstValueFrom(this.tabela$.pipe(filter(Boolean))));
    return taxaDoBairro(taxas, endereco, this.local.endereco?.cidade);
  }

  /** The fee of the neighbourhood; without a row in the table the business has to set one ("novoBairro"). */
  async calcularTaxaPorBairro(pedido: Pedido): Promise<void> {
    const endereco = pedido.endereco_entrega;
    if (!endereco?.bairro) return;
    const taxa = await this.buscarTaxaPorBairro(endereco);
    if (pedido.endereco_entrega === endereco) Object.assign(pedido, taxaPeloBairro(pedido, taxa, this.local));
  }

  /**
   * The fee of the route. Without a known distance it is measured, and remembered on the customer's saved address if
   * both are given. False when there is no distance: the order then holds no valid fee for its address and may not be
   * placed with it.
   */
  async calcularTaxaPorKm(
    pedido: Pedido,
    endereco?: Endereco | null,
    cliente?: Usuario | null,
    distancia?: number | null,
  ): Promise<boolean> {
    const destino = pedido.endereco_entrega;
    if (!destino) return false;
    const km = distancia || (await this.medirAte(destino));
    // While the route was being measured, another address may have been chosen; that one gets a fee of its own.
    if (!km || pedido.endereco_entrega !== destino) return false;
    destino.distancia = km;
    // The order does not wait for this, and a failure only means that the route is measured again.
    if (!distancia && endereco && cliente) this.lembrarDistancia(endereco, cliente, km).catch(console.error);
    Object.assign(pedido, taxaPelaDistancia(pedido, km, this.local));
    return true;
  }

  /** The one fee for every address. */
  calcularTaxaQualquerFixo(pedido: Pedido): void {
    Object.assign(pedido, trocarTaxa(pedido, numero(this.local.valorTaxaQualquer), pedido.st_entrega));
  }

  calcularTaxaGratis(pedido: Pedido): void {
    Object.assign(pedido, trocarTaxa(pedido, 0, StatusEntrega.gratis));
  }

  /** Remembers a measured distance on the customer's saved address: the very object given, not one that looks alike. */
  async atualizarDistanciaNoUsuario(endereco: Endereco, cliente: Usuario, distancia: number): Promise<void> {
    const posicao = cliente.enderecos?.indexOf(endereco) ?? -1;
    if (posicao < 0) return;
    endereco.distancia = distancia;
    await this.enderecosDoCliente.alterar(cliente, (guardados) =>
      guardados.map((guardado, i) =>
        i === posicao && mesmoEndereco(guardado, endereco) ? { ...guardado, distancia } : guardado,
      ),
    );
  }

  /** Remembers on this device from where the distances were measured. */
  atualizarLocalStorageDoUsuario(): void {
    const { latitude, longitude } = this.local.endereco ?? {};
    localStorage.setItem('latitude', JSON.stringify(latitude ?? 0));
    localStorage.setItem('longitude', JSON.stringify(longitude ?? 0));
  }

  private medirAte({ latitude, longitude }: Endereco): Promise<number | undefined> {
    const empresa = this.local.endereco;
    return this.localizacaoService.calcularDistancia(empresa?.latitude, empresa?.longitude, latitude, longitude);
  }

  private async lembrarDistancia(endereco: Endereco, cliente: Usuario, km: number): Promise<void> {
    // From now on the device vouches for all of the customer's distances, so those from another place go first.
    if (!this.localizacaoService.empresaFicouNoLugar()) {
      await this.localizacaoService.limparDistanciaEnderecosCliente(cliente);
    }
    await this.atualizarDistanciaNoUsuario(endereco, cliente, km);
    this.atualizarLocalStorageDoUsuario();
  }

  private get local(): Local {
    return this.localService.local!;
  }
}
