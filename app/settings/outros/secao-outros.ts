/*
 * Edits the kind of business, its time zone and the look of its menu. Ajustes connects the form
 * with the stored business: one function fills the controls, and the one given in salvar shapes
 * the edited fields for storing. The time zone is stored beside config, not in it, and a new cover
 * picture is stored before config refers to it. Choosing a layout also changes the settings that
 * depend on it.
 */
import { Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { capaPadrao } from '../../core/business-document/capa-padrao';
import { Segmento } from '../../core/business-document/config-local';
import { LocalService } from '../../core/business-document/local.service';
import { Campo } from '../../core/forms/campo';
import { CampoCor } from '../../core/forms/campo-cor';
import { editar } from '../../core/forms/edicao';
import { EscolhaFoto } from '../../core/forms/escolha-foto';
import { valoresDe } from '../../core/forms/valores-do-form';
import { Ajustes, exibirConfig } from '../ajustes';
import { criarFormulario } from './formulario';
import { FUSOS } from './fusos';

/** What kind of business this is, where it is, and how its menu looks. */
@Component({
  selector: 'secao-outros',
  imports: [Campo, CampoCor, EscolhaFoto, IonInput, IonSelect, IonSelectOption, IonToggle, ReactiveFormsModule],
  templateUrl: './secao-outros.html',
})
export class SecaoOutros {
  private readonly localService = inject(LocalService);

  protected readonly form = criarFormulario();
  /**
   * Number matters because layouts are compared strictly: a stored '3' becomes 3. A missing value
   * or 0 becomes null, which the required rule of the form then reports.
   */
  private readonly ajustes = new Ajustes(this.form, (local) => ({
    ...exibirConfig(local),
    layoutInicial: Number(local.config?.layoutInicial) || null,
    timezone: local.timezone || undefined,
  }));

  protected readonly valores = valoresDe(this.form);
  protected readonly temAplicativo = computed(() => {
    const { linkAndroid, linkIos } = this.ajustes.local() ?? {};
    return Boolean(linkAndroid || linkIos);
  });
  /**
   * Layouts 2 and 3 can show a cover. A layout not chosen yet counts as 0 and so has none.
   */
  protected readonly comCapa = computed(() => [2, 3].includes(this.valores().layoutInicial ?? 0));
  /**
   * Inside the function the bare name is the imported helper; the field of the same name is
   * reached only through this.
   */
  protected readonly capaPadrao = computed(() => capaPadrao(this.valores()));
  protected readonly segmentos = Object.values(Segmento);
  protected readonly fusos = Object.entries(FUSOS);

  salvar(): Promise<boolean> {
    // Taken from the whole form, since a time zone that nobody edited would be absent from the
    // edited fields.
    const { timezone } = this.form.getRawValue();
    // An undefined capa means the picture was not edited, and the key is left out. A null is
    // stored as null and removes it; a picture is stored first and the result goes into config.
    return this.ajustes.salvar(async ({ timezone: _, imagemCapa: capa, ...config }) => ({
      // The first save also stores the time zone that was assumed until then.
      ...(timezone !== this.localService.local?.timezone && { timezone }),
      config: {
        ...config,
        ...(capa !== undefined && { imagemCapa: capa && (await this.localService.salvarImagemCapa(capa)) }),
      },
    }));
  }

  /**
   * Moving from layout 2 to 1 switches the cover off. Moving to 3 keeps it and sets layoutProdutos
   * to 2, the control that the form disables for that layout.
   */
  protected alteraLayout(): void {
    const { layoutInicial, layoutProdutos, exibeCapa } = this.form.controls;
    if (layoutInicial.value === 3) editar(layoutProdutos, 2);
    if (!this.comCapa()) editar(exibeCapa, false);
  }

  protected trocarCapa(capa: string | null | undefined): void {
    // Undefined becomes null here, because salvar reads undefined as a picture left alone.
    editar(this.form.controls.imagemCapa, capa ?? null);
  }
}
