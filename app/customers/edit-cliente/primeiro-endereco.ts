/*
 * Takes down a customer's first address, at first through a search box and then, where needed, in
 * separate fields. What the search finds goes to `PreencherEndereco`; text without a match is
 * taken apart by `preencherComTexto` and put into `EnderecoEmEdicao`. These services are provided
 * here, so each instance of the component has its own address in progress. The parent calls `ler`
 * when it saves and gets the address, undefined if there is none, or a `Recusa`.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { temEndereco, type Endereco } from '../../core/business-document/endereco';
import { LocalService } from '../../core/business-document/local.service';
import { Recusa } from '../../core/recusa';
import { BuscaEndereco } from '../../delivery/busca-endereco/busca-endereco';
import { lerBusca, lerEndereco } from '../../delivery/busca-endereco/texto-da-busca';
import { BairroDaTabela } from '../../delivery/campos-endereco/bairro-da-tabela';
import { CamposEndereco } from '../../delivery/campos-endereco/campos-endereco';
import { EnderecoEmEdicao } from '../../delivery/campos-endereco/endereco-em-edicao';
import { LocalizacaoDoAparelho } from '../../delivery/localizacao-do-aparelho';
import { PreencherEndereco } from '../../delivery/campos-endereco/preencher-endereco';
import type { Posicao } from '../../delivery/maps/provedor-mapas';
import { temTaxaUnica } from '../../delivery/taxa-unica';

/** The first address of a customer, found by a search or typed in. The editor stores it with everything else. */
@Component({
  selector: 'primeiro-endereco',
  imports: [BuscaEndereco, CamposEndereco],
  providers: [BairroDaTabela, EnderecoEmEdicao, LocalizacaoDoAparelho, PreencherEndereco],
  template: `
    @if (exibeBusca()) {
      <busca-endereco
        rotulo="Endereço de Entrega e Número"
        exemplo="Insira o endereço para cadastro"
        [perto]="perto()"
        (lugar)="preencher.porLugar($event)"
        (cep)="preencher.porCep($event)"
        (naoEncontrado)="preencherComTexto($event)"
      />
    }
    @if (emEdicao.mostrarCampos()) {
      <campos-endereco
        deQuem=" do cliente"
        [bairro]="livre() ? 'texto' : 'lista'"
        [exibeCep]="!exibeBusca() || emEdicao.mostrarCep()"
        (escolherBairro)="bairroDaTabela.escolher()"
      />
    }
  `,
})
export class PrimeiroEndereco {
  protected readonly bairroDaTabela = inject(BairroDaTabela);
  protected readonly preencher = inject(PreencherEndereco);
  protected readonly emEdicao = inject(EnderecoEmEdicao);

  protected readonly exibeBusca = signal(true);
  private readonly busca = viewChild(BuscaEndereco);
  protected readonly perto = signal<Posicao | undefined>(undefined);
  private readonly local = toSignal(inject(LocalService).local$);
  /**
   * False until `local` has arrived.
   */
  private readonly porKm = computed(() => Boolean(this.local()?.taxaPorKm?.isTaxaPorKm));
  /** The fee does not depend on the neighbourhood. */
  protected readonly livre = computed(() => this.porKm() || temTaxaUnica(this.local()));

  /** Whether there is something that would be lost. */
  readonly digitado = computed(() => temEndereco(this.emEdicao.valores()));

  constructor() {
    this.preencher.outraRuaOutraPorta = true;
    // Not awaited: the search can be used before the position is known. `inject` has to run in the
    // constructor, so the service is passed on as an argument.
    void this.lerPosicao(inject(LocalizacaoDoAparelho));
  }

  /** The address as it was typed, also when something is missing; undefined when there is none. */
  async ler(): Promise<Endereco | undefined> {
    // Comes first, so that the checks below see the values as they are once `terminar` is through.
    if (!(await this.preencher.terminar())) throw new Recusa('Confirme o endereço.');
    // With "Rua das Flores 10" left in the box and nothing chosen, the text moves into the fields
    // and the person has to confirm it. By the next attempt the search box is gone, `procurado` is
    // undefined, and this branch doesn't refuse again.
    const procurado = this.busca()?.digitado.trim();
    if (!this.digitado() && procurado) {
      // Somebody in a hurry has chosen nothing of what was found.
      this.preencherComTexto(procurado);
      throw new Recusa('Confirme o endereço.');
    }
    if (!this.digitado()) return undefined;
    // A fee by distance needs a valid position, so it is looked up before the address is read.
    if (this.porKm() && !this.emEdicao.localizacaoVale) await this.preencher.localizar();
    return this.emEdicao.ler();
  }

  /**
   * Text that reads as a postal code is kept whole in `cep`; other text is split by `lerEndereco`.
   * The fields then replace the search, and without it they show the postal code too.
   */
  protected preencherComTexto(texto: string): void {
    this.emEdicao.completar(lerBusca(texto) === 'cep' ? { cep: texto } : lerEndereco(texto));
    this.exibeBusca.set(false);
    this.emEdicao.mostrarCampos.set(true);
  }

  private async lerPosicao(aparelho: LocalizacaoDoAparelho): Promise<void> {
    this.perto.set(await aparelho.lerSePermitida());
  }
}
