/*
 * Shows one line for each printer that is assigned to this device and reports a status other than
 * a working one. The printers are followed as a signal, so a line goes away by itself once its
 * printer works again. Creating the component also calls verificarImpressoras.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { insistir } from '../../../core/data/insistir';
import { estaFuncionando } from '../../../printing/impressao';
import { impressorasPara } from '../../../printing/impressoras-do-aparelho';
import { PrintService } from '../../../printing/print.service';
import { verificarImpressoras } from './verificar-impressoras';

/** Says for as long as it lasts that a printer of this device does not print, and why. */
@Component({
  selector: 'aviso-impressoras',
  template: `
    @for (impressora of paradas(); track impressora.id) {
      <p role="alert">Impressora {{ impressora.nome }}: {{ impressora.status }}</p>
    }
  `,
  styleUrl: '../../aviso.scss',
})
export class AvisoImpressoras {
  private readonly printService = inject(PrintService);
  private readonly impressoras = toSignal(this.printService.listarImpressoras().pipe(insistir()));

  protected readonly paradas = computed(() => {
    const impressoras = this.impressoras();
    if (!impressoras || !this.printService.isAtivo()) return [];
    const doAparelho = impressorasPara();
    // All three conditions have to hold: a printer without a status has reported nothing to show,
    // and one that belongs to another device is left out.
    return impressoras.filter(
      (impressora) => impressora.status && !estaFuncionando(impressora) && doAparelho.includes(impressora.id),
    );
  });

  constructor() {
    verificarImpressoras();
  }
}
