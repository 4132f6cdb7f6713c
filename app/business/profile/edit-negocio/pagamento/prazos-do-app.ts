/*
 * Lets the terms of payments made in the app be changed, and stores each change without waiting
 * for the page to be saved. The stored document gives the rows through guardados, an effect puts
 * them into the prazos control, and the list edits that control. A change by the user comes back
 * through valueChanges to salvar, which sends the terms that differ to the service.
 */
import { Component, computed, effect, inject, input, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import type { BandeiraCartao, Local, TipoPagamentoOnline } from '../../../../core/business-document/local';
import { LocalService } from '../../../../core/business-document/local.service';
import { iguais } from '../../../../core/data/mesmo-conteudo';
import { decimal, numero } from '../../../../core/dinheiro';
import { AcaoService } from '../../../../core/messages/acao.service';
import { ListaComTaxa } from './lista-com-taxa';

/**
 * These names are shown and also identify the rows, as salvar finds the type again by its name.
 * Two types must not share one.
 */
const NOMES: Record<TipoPagamentoOnline, string> = {
  credito: 'Cartão de Crédito',
  debito: 'Cartão de Débito',
  pix: 'Pix',
};
const TIPOS = Object.keys(NOMES) as TipoPagamentoOnline[];

/** When the money of payments made in the app arrives, and what it costs. What is changed here is stored at once. */
@Component({
  selector: 'prazos-do-app',
  imports: [ListaComTaxa, ReactiveFormsModule],
  template: '<lista-com-taxa comDias [formControl]="prazos" />',
})
export class PrazosDoApp {
  readonly local = input.required<Local>();

  /**
   * Public because SecaoPagamento has to finish a half-typed entry in this list before the page is
   * saved.
   */
  readonly lista = viewChild.required(ListaComTaxa);

  private readonly localService = inject(LocalService);
  private readonly acaoService = inject(AcaoService);

  protected readonly prazos = new FormControl<BandeiraCartao[]>([], { nonNullable: true });
  private readonly guardados = computed(() => {
    const { adquirentesAtivas, adquirentesTaxas } = this.local();
    // Only types with an active acquirer get a row; missing terms show as 0.
    return TIPOS.filter((tipo) => adquirentesAtivas?.[tipo]).map((tipo) => ({
      nome: NOMES[tipo],
      diasReceber: numero(adquirentesTaxas?.[tipo]?.diasReceber),
      taxa: numero(adquirentesTaxas?.[tipo]?.taxa),
    }));
  });

  constructor() {
    // With emitEvent false the list is refreshed but valueChanges stays silent. Otherwise each
    // document read would be saved straight back.
    effect(() => this.prazos.reset(this.guardados(), { emitEvent: false }));
    this.prazos.valueChanges.pipe(takeUntilDestroyed()).subscribe((prazos) => void this.salvar(prazos));
  }

  private async salvar(prazos: BandeiraCartao[]): Promise<void> {
    const local = this.local();
    // Compares by content, since an edited row is a new object. If only the Pix taxa went from 1
    // to 2, just that row is left.
    const mudados = prazos.filter((prazo) => !this.guardados().some((guardado) => iguais(guardado, prazo)));
    const novas = mudados.map(({ nome, diasReceber, taxa }) => {
      const tipo = TIPOS.find((um) => NOMES[um] === nome)!;
      // The stored terms are spread first, so other fields kept for this type are not lost.
      return [tipo, { ...local.adquirentesTaxas?.[tipo], diasReceber, taxa: decimal(taxa) }];
    });
    try {
      // The copy passed on carries the changed types alone in adquirentesTaxas, not the full set.
      await this.localService.atualizarAdquirentesTaxas({ ...local, adquirentesTaxas: Object.fromEntries(novas) });
    } catch (erro) {
      // Nobody awaits salvar, so a failure has to be reported here or it would be an unhandled
      // rejection.
      this.acaoService.contarFalha(erro, { aviso: 'Não foi possível salvar a taxa. Tente novamente.' });
    }
  }
}
