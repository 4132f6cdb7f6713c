/*
 * Makes a discount coupon or changes a stored one. The form's values drive signals and effects
 * that adapt the rules to the kind of coupon and of value. On saving, `confirmar` first has
 * `conferir` check the coupon against the others, then asks the person; after a yes the `Editor`
 * stores what `digitado` puts together. `digitado` lays the fields over the stored coupon that
 * `receber` has kept, or over a new one, so checking, storing and the closing message share one
 * way of building it.
 */
import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { map } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { criarChave, exigir } from '../../core/forms/chave';
import { CampoData } from '../../core/forms/dates/campo-data';
import { Editor } from '../../core/forms/editor';
import { CODIGO_CUPOM } from '../../core/forms/padroes';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { valoresDe } from '../../core/forms/valores-do-form';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { somarMeses } from '../../core/time/calendario';
import { diaEm } from '../../core/time/fuso';
import { novoCupom, TipoCupom, TipoValorCupom, type Cupom } from '../cupom';
import { DescontoService } from '../desconto.service';
import { problemaDoCupom, type ProblemaDoCupom } from './problema-do-cupom';

const FALHA = 'Ocorreu um erro inesperado. Tente novamente ou solicite suporte!';
/**
 * A discount of zero is refused: the least is 0.01, whichever kind of value is chosen.
 */
const REGRAS_DO_VALOR = [Validators.required, Validators.min(0.01)];
const VALIDADE_MAXIMA_MESES = 36;

/** Makes a coupon, or changes one. */
@Component({
  selector: 'page-edit-desconto',
  imports: [PARTES_DO_EDITOR, CampoData, IonSelect, IonSelectOption, IonTextarea, IonToggle],
  templateUrl: './edit-desconto.page.html',
  styleUrl: './edit-desconto.page.scss',
})
export class EditDescontoPage {
  /** The coupon to change; without it a new one is made. */
  readonly id = input<string>();

  private readonly descontoService = inject(DescontoService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  protected readonly TipoCupom = TipoCupom;
  protected readonly TipoValorCupom = TipoValorCupom;
  /**
   * Taken once, when the page is made; `conferir` asks for the day again, so a page left open past
   * midnight is checked against the new one.
   */
  protected readonly hoje = diaEm(new Date());
  /**
   * Has to stand after `hoje`, as fields are set in order. From 2027-01-10 the 36 months lead to
   * 2030-01-10.
   */
  protected readonly dataMaxima = somarMeses(this.hoje, VALIDADE_MAXIMA_MESES);

  protected readonly form = new FormGroup({
    on: criarChave(true),
    tipo: new FormControl<TipoCupom>(TipoCupom.cupom, { nonNullable: true, validators: Validators.required }),
    codigo: new FormControl<string | null>(null, [
      Validators.required,
      Validators.minLength(2),
      Validators.pattern(CODIGO_CUPOM),
    ]),
    validade: new FormControl<string | null>(null),
    tipoValor: new FormControl<TipoValorCupom>(TipoValorCupom.pct, {
      nonNullable: true,
      validators: Validators.required,
    }),
    valorDesconto: new FormControl<number | null>(null, REGRAS_DO_VALOR),
    limiteUso: new FormControl<number | null>(null, Validators.min(1)),
    limiteUsoCliente: new FormControl<number | null>(null, Validators.min(1)),
    valorMinimo: new FormControl<number | null>(null),
    primeiraCompra: criarChave(),
    incluiValorEntrega: criarChave(true),
    aceitaPromocao: criarChave(true),
    notificacao: criarChave(true),
    msgNotificacao: new FormControl<string | null>(null),
  });
  private readonly valores = valoresDe(this.form);
  protected readonly isCupom = computed(() => this.valores().tipo === TipoCupom.cupom);
  protected readonly isPct = computed(() => this.valores().tipoValor === TipoValorCupom.pct);
  protected readonly notifica = computed(() => this.valores().notificacao);
  protected readonly temValor = computed(() => Boolean(this.valores().valorDesconto));
  /**
   * An automatic coupon shows no code, even if one is still in the field from before the kind was
   * changed.
   */
  protected readonly msgExemplo = computed(() => {
    const valores = this.valores();
    return this.descontoService.msgExemplo({ ...valores, codigo: this.isCupom() ? valores.codigo : null });
  });

  /** The coupon as it is stored; undefined for a new one. */
  private readonly cupom = signal<Cupom | undefined>(undefined);
  /** The active coupon that needs no code: there is at most one. */
  private readonly automatico = toSignal(this.descontoService.buscarAutomatico().pipe(avisarFalha()));
  /**
   * Concerns a new coupon only. Until the search for the automatic one has answered this is false.
   */
  protected readonly semAutomatico = computed(() => !this.id() && Boolean(this.automatico()));

  private readonly editor = new Editor(
    this.form,
    this.id,
    {
      buscarPorId: (id) => this.descontoService.buscarPorId(id).pipe(map((cupom) => cupom && this.receber(cupom))),
      // Both ways leave aside what the editor passes and store the whole coupon from `digitado`,
      // including what the form has no field for.
      cadastrar: () => this.descontoService.salvar(this.digitado()),
      atualizar: () => this.descontoService.salvar(this.digitado()),
    },
    { feito: '', tituloDaFalha: 'Erro ao salvar cupom', falha: FALHA },
  );

  constructor() {
    effect(() => this.refatorarCampos(this.isCupom(), this.isPct()));
    // The automatic coupon may turn up after that kind was chosen for a new one. The choice is
    // then set back to the kind with a code, since a second automatic one would be refused.
    effect(() => {
      const { tipo } = this.form.controls;
      exigir(!this.id() && !this.automatico(), [tipo]);
      if (this.semAutomatico()) tipo.setValue(TipoCupom.cupom);
    });
  }

  protected async salvar(): Promise<void> {
    // An invalid form skips the check and the question and goes to the editor as it is. With a
    // valid one, a problem or a no ends the saving here.
    if (this.form.valid && !(await this.confirmar())) return;
    // Taken before the saving, so the message tells of these values even if the fields change
    // meanwhile.
    const cupom = this.digitado();
    if (await this.editor.salvar()) this.contarSucesso(cupom);
  }

  /** What counts depends on the kind of coupon, and on the kind of its value. */
  private refatorarCampos(isCupom: boolean, isPct: boolean): void {
    const { codigo, valorDesconto } = this.form.controls;
    exigir(isCupom, [codigo]);
    // `setValidators` replaces the earlier rules, so the maximum goes when the value is no longer
    // a percentage. It doesn't check the present value, hence the call after it: 150 is fine as an
    // amount and becomes invalid on the change to percent.
    valorDesconto.setValidators(isPct ? [...REGRAS_DO_VALOR, Validators.max(100)] : REGRAS_DO_VALOR);
    valorDesconto.updateValueAndValidity();
  }

  /** No limit and no minimum are empty fields. */
  private receber(cupom: Cupom) {
    this.cupom.set(cupom);
    const { limiteUso, limiteUsoCliente, valorMinimo, incluiValorEntrega, aceitaPromocao } = cupom;
    // A stored limit of 0 would break the rule of at least 1 and make the form invalid, so it
    // becomes null. The two flags count as true when the coupon doesn't have them; a stored false
    // is kept.
    return {
      ...cupom,
      limiteUso: limiteUso || null,
      limiteUsoCliente: limiteUsoCliente || null,
      valorMinimo: valorMinimo || null,
      incluiValorEntrega: incluiValorEntrega ?? true,
      aceitaPromocao: aceitaPromocao ?? true,
    };
  }

  /** Whether a stored coupon is active, only the list changes. */
  private digitado() {
    // Later parts win: the stored or new coupon, the fields over it, then the trimmed code and
    // `on`. A stored `on` of false stays false whatever the form holds; a new coupon takes it from
    // the form.
    const { codigo, ...campos } = this.form.getRawValue();
    const guardado = this.cupom();
    return { ...(guardado ?? novoCupom()), ...campos, codigo: codigo?.trim(), on: guardado?.on ?? campos.on };
  }

  private async confirmar(): Promise<boolean> {
    let problema: ProblemaDoCupom | undefined;
    // The finding is put into `problema` from inside, because the result of `executar` serves to
    // tell whether the check could be made. If it couldn't, nothing is saved.
    const conferido = await this.acaoService.executar(
      async () => (problema = await this.conferir()),
      'Erro ao salvar cupom',
      FALHA,
    );
    if (!conferido) return false;
    if (problema) {
      if (problema.titulo) this.msgService.exibirAlert(problema.titulo, problema.texto);
      else this.msgService.exibirToast(problema.texto);
      return false;
    }
    const oque = this.id() ? 'a alteração' : 'o cadastro';
    const tudo = this.isPct() && this.valores().valorDesconto === 100;
    const texto = `Deseja confirmar ${oque} do cupom ${tudo ? 'com 100% de desconto' : 'de desconto'}?`;
    return this.msgService.perguntar('Aviso - Cupom', texto);
  }

  private async conferir(): Promise<ProblemaDoCupom | undefined> {
    const cupom = this.digitado();
    // An automatic coupon has no code to look up. The code can't be null here, as `confirmar` runs
    // with a valid form and a coupon of this kind requires one.
    const mesmoCodigo = this.isCupom() ? await this.descontoService.buscarPorCodigo(cupom.codigo!) : null;
    return problemaDoCupom(cupom, {
      automaticoId: this.automatico()?.id,
      mesmoCodigoId: mesmoCodigo?.id,
      hoje: diaEm(new Date()),
    });
  }

  /**
   * The sentence about notifying is added for a new coupon with `notificacao` set. A changed
   * coupon gets none, and `on` decides the wording of both sentences.
   */
  private contarSucesso({ on, notificacao }: Pick<Cupom, 'on' | 'notificacao'>): void {
    const quando = on ? 'já começa a partir de agora' : 'começa quando o cupom estiver ativo';
    const aviso = on ? ' Seus clientes serão notificados.' : 'No momento seus clientes não serão notificados';
    this.msgService.exibirAlert(
      this.id() ? 'Cupom atualizado com sucesso' : 'Sucesso',
      `Deu tudo certo. Esta configuração de desconto ${quando}.${!this.id() && notificacao ? aviso : ''}`,
    );
  }
}
