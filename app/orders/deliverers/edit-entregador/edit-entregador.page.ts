import { Component, inject, input } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { filter, switchMap } from 'rxjs';
import { BotaoSalvar } from '../../../core/forms/botao-salvar';
import { Campo } from '../../../core/forms/campo';
import { atualizarNaoEditados, editados } from '../../../core/forms/edicao';
import { Mascara } from '../../../core/forms/mascara';
import { AcaoService } from '../../../core/messages/acao.service';
import { avisarFalha } from '../../../core/messages/avisar-falha';
import { MsgService } from '../../../core/messages/msg.service';
import { CabecalhoTela } from '../../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { EntregadorService } from '../entregador.service';

@Component({
  selector: 'page-edit-entregador',
  imports: [BotaoSalvar, CabecalhoTela, Campo, IonContent, IonInput, Mascara, ReactiveFormsModule],
  templateUrl: './edit-entregador.page.html',
})
export class EditEntregadorPage {
  /** The deliverer to edit; without it a new one is registered. */
  readonly id = input<string>();

  private readonly entregadorService = inject(EntregadorService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly form = new FormGroup({
    codigo: new FormControl<string | null>(null),
    nome: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.maxLength(50)] }),
    celular: new FormControl<string | null>(null, [Validators.minLength(14), Validators.maxLength(15)]),
  });

  constructor() {
    toObservable(this.id)
      .pipe(
        filter(Boolean),
        switchMap((id) => this.entregadorService.buscarPorId(id)),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe((entregador) =>
        entregador ? atualizarNaoEditados(this.form, entregador) : void this.navegacao.fecharModal(),
      );
  }

  protected async salvar(): Promise<void> {
    this.form.markAllAsTouched();
    if (this.form.invalid) {
      this.msgService.exibirToast('Verifique todos os campos.');
      return;
    }
    await this.acaoService.executar(async () => {
      await this.gravar();
      await this.navegacao.fecharModal();
      this.msgService.exibirToast('Salvo com sucesso.');
    }, 'Falha ao salvar');
  }

  private gravar(): Promise<void> {
    const id = this.id();
    if (id) return this.entregadorService.atualizar({ id, ...editados(this.form) });
    return this.entregadorService.cadastrar(this.form.getRawValue());
  }
}
