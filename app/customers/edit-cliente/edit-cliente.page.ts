/*
 * Enters or changes a customer, with his data on one tab and his addresses on the other. With an
 * `id`, the `Editor` reads the stored customer, and `receber` turns him into field values. On
 * saving it calls `cadastrar` or `atualizar`, which bring the fields back into stored form with
 * `dadosDigitados`. The address list is a form control like the others, so its changes wait there
 * until the whole is saved. A first address typed in `PrimeiroEndereco` is outside that control
 * until `comPrimeiro` reads it during the saving.
 */
import { Component, computed, effect, inject, input, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators, type AbstractControl } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { map } from 'rxjs';
import { AuthService } from '../../accounts/auth.service';
import { ultimoNascimento } from '../../accounts/dados-do-cliente/nascimento-do-cliente';
import { novoCliente, type Usuario } from '../../accounts/usuario';
import { AlteracoesDoRegistro } from '../../core/business-document/alteracoes-do-registro';
import type { Endereco } from '../../core/business-document/endereco';
import { EnderecoEscrito } from '../../core/business-document/endereco-escrito';
import { LocalService } from '../../core/business-document/local.service';
import { exigir } from '../../core/forms/chave';
import { cpfCnpjValido } from '../../core/forms/cpf-cnpj';
import { CampoData } from '../../core/forms/dates/campo-data';
import { editar as digitar } from '../../core/forms/edicao';
import { Editor } from '../../core/forms/editor';
import { PARTES_DO_EDITOR } from '../../core/forms/partes-do-editor';
import { seEditado } from '../../core/forms/se-editado';
import { valoresDe } from '../../core/forms/valores-do-form';
import { BotaoCadastrar } from '../../core/lists/botao-cadastrar';
import { editar, excluir, MenuDaLinha } from '../../core/lists/menu-da-linha';
import { unirListas } from '../../core/lists/unir-listas';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { TimeService } from '../../core/time/time.service';
import type { EnderecoEditado } from '../../delivery/endereco-editado';
import { guardarEndereco } from '../../delivery/guardar-endereco';
import { chaveDoEndereco } from '../../delivery/mesmo-endereco';
import { CamposInscricaoEstadual } from '../campos-inscricao-estadual';
import { ClienteService } from '../cliente.service';
import { CONTRIBUINTE } from '../indicadores-estaduais';
import { dadosDigitados, emCampos, type CamposDoCliente } from './dados-digitados';
import { PrimeiroEndereco } from './primeiro-endereco';

type Aba = 'dados' | 'enderecos';

/** Enters a customer in the register, or changes one. */
@Component({
  selector: 'page-edit-cliente',
  imports: [
    AlteracoesDoRegistro,
    EnderecoEscrito,
    PARTES_DO_EDITOR,
    BotaoCadastrar,
    CampoData,
    CamposInscricaoEstadual,
    IonItem,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    PrimeiroEndereco,
  ],
  templateUrl: './edit-cliente.page.html',
})
export class EditClientePage {
  /** The key of the customer to edit; without it a new one is entered. */
  readonly id = input<string>();

  private readonly clienteService = inject(ClienteService);
  private readonly timeService = inject(TimeService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly opcao = signal<Aba>('dados');
  protected readonly maxDataNascimento = ultimoNascimento();

  private readonly local = toSignal(inject(LocalService).local$);
  protected readonly nfeHabilitada = computed(() => Boolean(this.local()?.defNotaFiscal?.nfeHabilitada));

  /**
   * The 14 characters of `celular` are those of a number with eight digits after the area code,
   * "(41) 9999-8888"; one with nine has 15. `enderecos` has no validator, so a missing address
   * doesn't hold back the saving.
   */
  protected readonly form = new FormGroup({
    nome: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.maxLength(100)] }),
    celular: new FormControl<string | null>(null, seEditado(Validators.minLength(14))),
    documento: new FormControl<string | null>(null, seEditado(documentoValido)),
    dataNascimento: new FormControl<string | null>(null),
    indicadorEstadual: new FormControl<number | null>(null),
    inscricaoEstadual: new FormControl<string | null>(null, Validators.required),
    enderecos: new FormControl<Endereco[]>([], { nonNullable: true }),
  });
  private readonly valores = valoresDe(this.form);
  /**
   * Both conditions have to hold. Until `local` has arrived `nfeHabilitada` is false, and so is
   * this.
   */
  protected readonly exigeInscricao = computed(
    () => this.nfeHabilitada() && this.valores().indicadorEstadual === CONTRIBUINTE,
  );
  protected readonly enderecos = computed(() => this.valores().enderecos);

  /** The customer as he is stored; undefined for a new one. */
  private readonly cliente = signal<Usuario | undefined>(undefined);
  private readonly gerencia = inject(AuthService).isGerencia();
  private readonly primeiro = viewChild(PrimeiroEndereco);
  /** A first address is typed in place of the list, and stays when the customer gets another one meanwhile. */
  protected readonly digitaPrimeiro = computed(() => {
    // A stored customer who is still being read has an empty list too. Without this line the
    // fields for a first address would show until his own addresses arrive.
    if (this.id() && !this.cliente()) return false;
    return !this.enderecos().length || Boolean(this.primeiro()?.digitado());
  });

  /** What the person hears of the saving. */
  private resposta = 'Salvo com sucesso.';
  private readonly editor = new Editor(
    this.form,
    this.id,
    {
      // A customer who isn't found passes through as he is, so `receber` can count on a real one.
      buscarPorId: (id) => this.clienteService.buscarPorId(id).pipe(map((cliente) => cliente && this.receber(cliente))),
      cadastrar: (campos) => this.cadastrar(campos),
      atualizar: ({ id, ...campos }) => this.atualizar(campos),
    },
    {
      // A function, because `cadastrar` may replace `resposta` after the editor has been built.
      feito: () => this.resposta,
      tituloDaFalha: { aviso: 'Ocorreu um erro inesperado. Tente novamente ou solicite suporte!' },
    },
  );

  constructor() {
    // Runs again whenever `exigeInscricao` changes, so the rule for this field follows both the
    // indicator chosen in the form and the setting in `local`.
    effect(() => exigir(this.exigeInscricao(), [this.form.controls.inscricaoEstadual]));
  }

  /** What a customer with an account has said there, he or the management corrects. */
  protected daConta(campo: 'nome' | 'celular'): boolean {
    // False for a new customer and for one without `uid`. A field that is empty in the stored
    // customer gives false as well, even when he has an account.
    const cliente = this.cliente();
    return Boolean(cliente?.uid && cliente[campo]) && !this.gerencia;
  }

  protected escolherAba({ detail }: CustomEvent<{ value?: string | number }>): void {
    this.opcao.set(detail.value as Aba);
  }

  protected async salvar(): Promise<void> {
    // The address list can't make the form invalid, so the cause is among the other fields. Their
    // tab is opened to bring it into view.
    if (this.form.invalid) this.opcao.set('dados');
    await this.editor.salvar();
  }

  protected async adicionarEndereco(): Promise<void> {
    await this.editarEndereco();
  }

  protected async abrirOpcoes(endereco: Endereco, index: number): Promise<void> {
    // `index` is the place in the list as it stood when the menu was opened. `toSpliced` makes a
    // new array, so the list held by the control isn't altered in place.
    await this.menuDaLinha.abrir(
      editar(() => this.editarEndereco(endereco, index)),
      {
        ...excluir(
          async () => this.mudarEnderecos(this.enderecos().toSpliced(index, 1)),
          'Cuidado',
          'Deseja realmente excluir o endereço do cliente?',
        ),
        feito: 'Endereço excluído.',
      },
    );
  }

  /** The customer's list changes here only; it is stored with everything else. */
  private async editarEndereco(anterior?: Endereco, index?: number): Promise<void> {
    // The modal gets a shallow copy, so a field set there doesn't change the list before the
    // answer is back. For a new address neither `endereco` nor `index` is passed.
    const resposta = await this.navegacao.abrirModal<'EditEnderecoPage', EnderecoEditado>('EditEnderecoPage', {
      isLocalEditando: true,
      ...(anterior && { endereco: { ...anterior }, index }),
    });
    // The modal was closed without an address, and the list stays as it is.
    if (!resposta?.endereco) return;
    // Which one is the usual address, the customer has decided himself.
    const endereco = { ...resposta.endereco, padrao: anterior ? anterior.padrao : !this.enderecos().length };
    // `padrao` is settled by now: an edited address keeps its earlier flag whatever the modal
    // returned, and a new one gets true if the list was empty, otherwise false.
    this.mudarEnderecos(guardarEndereco(this.enderecos(), endereco, anterior, index));
  }

  /**
   * `receber` merges the lists when this control is dirty, so a change has to be made as an edit
   * and not as a bare `setValue`.
   */
  private mudarEnderecos(enderecos: Endereco[]): void {
    digitar(this.form.controls.enderecos, enderecos);
  }

  /** Addresses that were stored meanwhile join those that are being edited. */
  private receber(cliente: Usuario): CamposDoCliente & { enderecos: Endereco[] } {
    const { enderecos } = this.form.controls;
    // The list from the reading before, taken before `cliente` is replaced below; on the first
    // reading it is empty. `unirListas` needs all three states: if A was read, B added here and C
    // stored meanwhile, it gets [A], [A, B] and [A, C].
    const lidos = this.cliente()?.enderecos ?? [];
    const guardados = cliente.enderecos ?? [];
    if (enderecos.dirty) enderecos.setValue(unirListas(lidos, enderecos.value, guardados, chaveDoEndereco));
    this.cliente.set(cliente);
    return { ...emCampos(cliente), enderecos: guardados };
  }

  private async cadastrar(campos: CamposDoCliente): Promise<void> {
    // Later spreads win: typed data over the defaults of `novoCliente`, and a first address over
    // the list in the fields. If that address is refused, `comPrimeiro` throws before the service
    // is called and nothing is stored.
    const conhecido = await this.clienteService.cadastrar({
      ...novoCliente(),
      ...dadosDigitados({ ...campos, ...(await this.comPrimeiro()) }),
      dataCadastro: await this.timeService.getTimestamp(),
    });
    // The service hands back a customer when the phone number was already his. The message then
    // names him, and the editor reads it through `feito`.
    if (conhecido) this.resposta = `Este celular já é de ${conhecido.nome}. Completamos o cadastro que existe.`;
  }

  private async atualizar(campos: Partial<CamposDoCliente>): Promise<void> {
    // Counts on `receber` having set the stored customer. The name goes along even when `campos`
    // lacks it, and `id` and `uid` come last so that no field can replace them.
    const { id, uid } = this.cliente()!;
    const { nome } = this.form.getRawValue();
    await this.clienteService.atualizar({
      ...dadosDigitados({ nome, ...campos, ...(await this.comPrimeiro()) }),
      id,
      uid,
    });
  }

  private async comPrimeiro(): Promise<Pick<CamposDoCliente, 'enderecos'>> {
    // Without the child on screen the whole chain, `catch` included, gives undefined. When `ler`
    // throws, the address tab is opened and the error passed on, so that the saving stops.
    const primeiro = await this.primeiro()
      ?.ler()
      .catch((erro) => {
        this.opcao.set('enderecos');
        throw erro;
      });
    // Read after the wait, so an address that arrived meanwhile is kept and stays ahead of the
    // typed one. With no others the typed one becomes `padrao`; with one other the list has two
    // and it doesn't. The empty object leaves `enderecos` of the caller's fields untouched.
    const outros = this.enderecos();
    return primeiro ? { enderecos: [...outros, { ...primeiro, padrao: !outros.length }] } : {};
  }
}

/**
 * An empty field passes, since a customer may be stored without a tax number.
 */
function documentoValido({ value }: AbstractControl<string | null>) {
  return !value || cpfCnpjValido(value) ? null : { documento: true };
}
