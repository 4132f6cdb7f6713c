import { inject, type Signal } from '@angular/core';
import type { AbstractControl, FormGroup } from '@angular/forms';
import { novaConfigLocal, Segmento, type ConfigLocal } from '../core/business-document/config-local';
import type { Local, MudancaDoLocal } from '../core/business-document/local';
import { LocalService } from '../core/business-document/local.service';
import { editados } from '../core/forms/edicao';
import { Salvamento } from '../core/forms/salvamento';
import { seguirLocal } from '../core/forms/seguir-local';

type Controles = Record<string, AbstractControl>;

/**
 * The form of one section of the settings, made together with the section. It follows what others change, keeps what the
 * person has edited, and stores only that.
 */
export class Ajustes<C extends Controles> {
  /** The business, live. */
  readonly local: Signal<Local | undefined>;

  private readonly localService = inject(LocalService);
  private readonly salvamento: Salvamento;

  constructor(
    private readonly form: FormGroup<C>,
    exibir: (local: Local) => FormGroup<C>['value'],
  ) {
    this.salvamento = new Salvamento(form, { falha: 'Ocorreu um erro inesperado. Tente novamente!' });
    this.local = seguirLocal(form, exibir);
  }

  /**
   * `paraLocal` says where in the business document the edited fields belong. Answers whether they could be stored; then
   * the section is closed.
   */
  salvar(paraLocal: (editados: FormGroup<C>['value']) => MudancaDoLocal | Promise<MudancaDoLocal>): Promise<boolean> {
    const alterados = editados(this.form);
    return this.salvamento.salvar(async () => {
      const { config, ...mudanca } = await paraLocal(alterados);
      await this.localService.atualizar({
        id: this.localService.id,
        ...mudanca,
        config: { ...this.iniciais(), ...this.comIdadeMinima(config) },
      });
    });
  }

  /** The first save also stores what was shown until then. How customers sign in is still to be said. */
  private iniciais(): Partial<ConfigLocal> {
    if (this.localService.config) return {};
    const { login, ...iniciais } = novaConfigLocal();
    return iniciais;
  }

  /** Only bars are asked whether they sell to adults alone. A business that has become something else sells to everybody. */
  private comIdadeMinima(config: Partial<ConfigLocal> = {}): Partial<ConfigLocal> {
    const { segmento } = { ...this.localService.config, ...config };
    return segmento === Segmento.bar ? config : { ...config, venderParaMaior: false };
  }
}

type Exibida = { [Nome in keyof ConfigLocal]?: NonNullable<ConfigLocal[Nome]> };

/** The settings as their fields show them: one without a value is missing, and its field begins with what that means. */
export function exibirConfig({ config }: Local): Exibida {
  return Object.fromEntries(Object.entries(config ?? novaConfigLocal()).filter(([, valor]) => valor !== null));
}
