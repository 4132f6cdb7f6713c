import { Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { filter, switchMap } from 'rxjs';
import { novoEndereco, type Endereco } from '../../core/business-document/endereco';
import { avisarFalha } from '../../core/data/avisar-falha';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { Campo } from '../../core/forms/campo';
import { atualizarNaoEditados, editados } from '../../core/forms/edicao';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import type { EnderecoRetirar } from '../endereco-retirar';
import { RetirarService } from '../retirar.service';

type EnderecoDoLugar = Omit<EnderecoRetirar, 'id' | 'nome'>;

/** One place where customers fetch their orders. */
@Component({
  selector: 'page-edit-endereco-retirar',
  imports: [BotaoSalvar, CabecalhoTela, Campo, IonContent, IonInput, IonItem, IonLabel, IonList, ReactiveFormsModule],
  templateUrl: './edit-endereco-retirar.page.html',
  styleUrl: './edit-endereco-retirar.page.scss',
})
export class EditEnderecoRetirarPage {
  /** The place to edit; without it a new one is created. */
  readonly id = input<string>();

  private readonly retirarService = inject(RetirarService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly form = new FormGroup({
    nome: new FormControl<string | undefined>('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(2), Validators.maxLength(30)],
    }),
    endereco: new FormControl<EnderecoDoLugar | null>(null, Validators.required),
  });
  private readonly eventos = toSignal(this.form.events);
  protected readonly endereco = toSignal(this.form.controls.endereco.valueChanges);
  protected readonly completo = computed(() => {
    const { bairro, logradouro, numero } = this.endereco() ?? {};
    return Boolean(bairro && logradouro && numero);
  });
  protected readonly faltaEndereco = computed(() => {
    this.eventos();
    const { invalid, touched } = this.form.controls.endereco;
    return invalid && touched;
  });

  constructor() {
    toObservable(this.id)
      .pipe(
        filter(Boolean),
        switchMap((id) => this.retirarService.buscarPorId(id)),
        avisarFalha(),
        takeUntilDestroyed(),
      )
      .subscribe((lugar) => (lugar ? this.preencher(lugar) : void this.navegacao.voltar()));
  }

  protected async abrirEndereco(): Promise<void> {
    const atual: Endereco = { ...novoEndereco(), ...this.form.controls.endereco.value };
    const escolhido = await this.navegacao.abrirModal<'EditEnderecoPage', Endereco>('EditEnderecoPage', {
      apenasRetornar: true,
      isLocalEditando: true,
      isEnderecoLocal: true,
      ...(this.completo() && { endereco: atual }),
    });
    if (!escolhido) return;
    const { bairro, cidade, complemento, logradouro, numero, uf } = escolhido;
    this.form.controls.endereco.setValue({ bairro, cidade, complemento, logradouro, numero, uf });
    this.form.controls.endereco.markAsDirty();
  }

  protected async salvar(): Promise<void> {
    this.form.markAllAsTouched();
    if (this.form.invalid) {
      this.msgService.exibirToast('Verifique todos os campos e tente novamente.');
      return;
    }
    const falha = 'Ocorreu um erro inesperado. Tente novamente ou solicite suporte!';
    await this.acaoService.executar(
      async () => {
        await this.gravar();
        this.msgService.exibirToast('Salvo com sucesso.');
        await this.navegacao.voltar();
      },
      'Falha ao salvar',
      falha,
    );
  }

  private preencher({ id, nome, ...endereco }: EnderecoRetirar): void {
    atualizarNaoEditados(this.form, { nome, endereco });
  }

  private gravar(): Promise<void> {
    const id = this.id();
    const { endereco, ...campos } = id ? editados(this.form) : this.form.getRawValue();
    const lugar = { ...campos, ...endereco };
    return id ? this.retirarService.atualizar({ id, ...lugar }) : this.retirarService.cadastrar(lugar);
  }
}
