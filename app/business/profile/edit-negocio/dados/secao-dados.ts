/*
 * Edits the business's basic data within a form that the parent owns and passes in. The logo stays
 * outside that form, in the two-way img model, while a new one is pending; the stored one is
 * removed through LocalService.
 */
import { Component, inject, input, model } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import type { Local } from '../../../../core/business-document/local';
import { LocalService } from '../../../../core/business-document/local.service';
import { FotosService } from '../../../../core/device/fotos/fotos.service';
import { Campo } from '../../../../core/forms/campo';
import { CampoTextoRico } from '../../../../core/forms/campo-texto-rico';
import { EscolhaFoto } from '../../../../core/forms/escolha-foto';
import { Mascara } from '../../../../core/forms/mascara';
import type { FormularioDoNegocio } from '../formulario-do-negocio';

/** Names, logo and contacts of the business. */
@Component({
  selector: 'secao-dados',
  imports: [Campo, CampoTextoRico, EscolhaFoto, IonInput, Mascara, ReactiveFormsModule],
  templateUrl: './secao-dados.html',
})
export class SecaoDados {
  readonly form = input.required<FormularioDoNegocio>();
  readonly local = input.required<Local>();
  /** A new logo, until it is stored. */
  readonly img = model<string | null>();

  private readonly localService = inject(LocalService);
  private readonly fotosService = inject(FotosService);

  /**
   * Counted once, when the section is created; it doesn't follow later changes to locais.
   */
  protected readonly temUnidades = this.localService.locais.length > 1;

  /**
   * An arrow function keeps its this when the template passes it on as a value.
   */
  protected readonly excluirImg = async (): Promise<void> => {
    // A pending logo is merely dropped and the stored one stays. With none pending, FotosService
    // gets the deletion as a function, which works on a shallow copy so that assignments to its
    // fields don't reach the input.
    if (this.img()) return this.img.set(null);
    await this.fotosService.excluir(() => this.localService.excluirImagem({ ...this.local() }));
  };
}
