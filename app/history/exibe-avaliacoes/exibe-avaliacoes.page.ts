/*
 * Shows the visible ratings together with the average and their number. The average comes from the
 * business document and the number from the filtered list, so the two have separate sources and
 * may arrive at different moments.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { listaDe } from '../../core/lists/lista';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { quantos } from '../../core/quantos';
import { notaMedia } from '../nota-media';
import { AvaliacaoService } from '../avaliacao.service';
import { CartaoAvaliacao } from '../cartao-avaliacao';
import { CincoEstrelas } from '../estrelas';

/** What customers say about the business, but for what the staff has hidden. */
@Component({
  selector: 'page-exibe-avaliacoes',
  imports: [CartaoAvaliacao, CincoEstrelas, PARTES_DA_LISTA],
  templateUrl: './exibe-avaliacoes.page.html',
  styleUrl: './exibe-avaliacoes.page.scss',
})
export class ExibeAvaliacoesPage {
  private readonly local = toSignal(inject(LocalService).local$);

  protected readonly avaliacoes = listaDe(
    inject(AvaliacaoService)
      .buscarTodas()
      .pipe(map((todas) => todas.filter(({ ocultar }) => !ocultar))),
  );
  /**
   * Stored in hundredths of a star, so 467 becomes 4.67 for the stars; without a stored average it
   * is 0.
   */
  protected readonly media = computed(() => (this.local()?.mediaAvaliacoes ?? 0) / 100);
  /**
   * `notaMedia` expects hundredths, so the value is scaled back up: 4.67 becomes 467 and reads
   * "4,7".
   */
  protected readonly nota = computed(() => notaMedia(this.media() * 100));
  protected readonly quantas = computed(() =>
    quantos(this.avaliacoes.encontrados()?.length ?? 0, 'avaliação', 'avaliações'),
  );
}
