/*
 * Listens to the live list of printers for as long as the calling component exists, and turns each
 * list into one of two reactions. A list of exactly one printer is saved as the choice; an empty
 * one, on a device set up and active for printing, raises a question that can lead to the printing
 * screen. The flag and the subject tie the two together, so that a later list can settle a
 * question still on screen. It has to be called in an injection context, since it injects its
 * services itself.
 */
import { DestroyRef, inject } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { insistir } from '../../../core/data/insistir';
import { MsgService } from '../../../core/messages/msg.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { PrintService } from '../../../printing/print.service';

/**
 * Follows the printers while the dashboard is open: warns when the business prints but has none, and chooses the only
 * one for this device.
 */
export function verificarImpressoras(): void {
  const printService = inject(PrintService);
  const msgService = inject(MsgService);
  const navegacao = inject(NavegacaoService);
  const resolvido = new Subject<void>();
  let semImpressora = false;

  // The flag is set before the first await, so another empty list that arrives while the question
  // is open does not ask twice.
  const avisar = async () => {
    semImpressora = true;
    const texto = 'Não será possível realizar impressões, pois não há nenhuma impressora cadastrada no sistema.';
    // Settles at the next signal that the warning is no longer needed.
    const ate = firstValueFrom(resolvido, { defaultValue: undefined });
    const opcoes = { nao: 'Ok', sim: 'Configurar', ate };
    const configurar = await msgService.perguntar('Não há impressoras cadastradas', texto, opcoes);
    semImpressora = false;
    if (configurar) await navegacao.abrir('ImpressaoPage');
  };

  // Completing lets a pending question settle with undefined, by way of the default value; without
  // that default, firstValueFrom would reject.
  inject(DestroyRef).onDestroy(() => resolvido.complete());
  printService
    .listarImpressoras()
    .pipe(insistir(), takeUntilDestroyed())
    .subscribe((impressoras) => {
      if (impressoras.length === 1) printService.salvarImpressorasEscolhidas(impressoras);
      // With 0 printers, foiConfigurada true and isAtivo() true, all three conditions fail and the
      // question is asked. If one holds, an open question is settled; with none open, the signal
      // reaches nobody.
      if (impressoras.length || !printService.foiConfigurada || !printService.isAtivo()) resolvido.next();
      else if (!semImpressora) void avisar();
    });
}
