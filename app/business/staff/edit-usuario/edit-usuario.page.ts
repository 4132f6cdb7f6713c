/*
 * Hires a staff member or edits an existing one, depending on whether uid is set. Editor loads the
 * member into the form and saves it, and both ways of saving end in gravar, which builds the user
 * from the fields and keeps the service's answer as the message to show. Choosing a role, order
 * modes or a deliverer fills other fields through escolher, so these count as edited just like
 * typed ones. The password fields take part only while they are shown.
 */
import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { SelectCustomEvent } from '@ionic/angular';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { map } from 'rxjs';
import { AuthService } from '../../../accounts/auth.service';
import { celularDaConta } from '../../../accounts/celular-da-conta';
import { recusaDoEmail } from '../../../accounts/conta-especial';
import { MostrarSenha } from '../../../accounts/mostrar-senha';
import { ModoPedido, PermissaoMenu, PermissaoPedido, TipoUsuario, type Permissoes } from '../../../accounts/usuario';
import { LocalService } from '../../../core/business-document/local.service';
import { avisarFalha } from '../../../core/data/avisar-falha';
import { Editor } from '../../../core/forms/editor';
import { mesmoId } from '../../../core/forms/mesmo-id';
import { PARTES_DO_EDITOR } from '../../../core/forms/partes-do-editor';
import { seEditado } from '../../../core/forms/se-editado';
import { valoresDe } from '../../../core/forms/valores-do-form';
import { MsgService } from '../../../core/messages/msg.service';
import type { Entregador } from '../../../orders/deliverers/entregador';
import { EntregadorService } from '../../../orders/deliverers/entregador.service';
import { EquipeService, type Membro } from '../equipe.service';
import { acessoAosModos, modosEscolhidos, NOMES_DAS_ACOES, PAPEIS, permissoesDoPapel } from '../permissoes';

/**
 * Shared by the password and its confirmation; five characters are refused, six pass.
 */
const REGRAS_DA_SENHA = [Validators.required, Validators.minLength(6)];

@Component({
  selector: 'page-edit-usuario',
  imports: [PARTES_DO_EDITOR, IonSelect, IonSelectOption, IonToggle, MostrarSenha],
  templateUrl: './edit-usuario.page.html',
})
export class EditUsuarioPage {
  /** The member to edit; without it a new one is hired. */
  readonly uid = input<string>();

  private readonly service = inject(EquipeService);
  private readonly authService = inject(AuthService);
  private readonly msgService = inject(MsgService);

  protected readonly PAPEIS = PAPEIS;
  protected readonly MENU = Object.values(PermissaoMenu);
  protected readonly ACOES = Object.values(PermissaoPedido);
  protected readonly MODOS = Object.values(ModoPedido);
  protected readonly NOMES_DAS_ACOES = NOMES_DAS_ACOES;
  protected readonly compareEntregador = mesmoId;
  /**
   * Has to be declared before the form, whose validators depend on how many units there are.
   * gravar reads it again.
   */
  protected readonly unidades = inject(LocalService).locais;
  /**
   * Undefined until the first list of deliverers arrives.
   */
  protected readonly entregadores = toSignal(inject(EntregadorService).listar().pipe(avisarFalha()));

  /**
   * An empty menu is invalid, so a member needs at least one entry there. The units are asked for
   * only when there is more than one; otherwise gravar fills them in.
   */
  protected readonly form = new FormGroup({
    tipo: new FormControl<TipoUsuario | null>(null, Validators.required),
    entregador: new FormControl<Entregador | null>(null),
    menu: new FormControl<PermissaoMenu[]>([], { nonNullable: true, validators: Validators.required }),
    pedidos: new FormControl<PermissaoPedido[]>([], { nonNullable: true }),
    tiposPedidos: new FormControl<Permissoes['tiposPedidos'] | null>(null),
    locais: new FormControl<string[]>([], {
      nonNullable: true,
      validators: this.unidades.length > 1 ? Validators.required : [],
    }),
    nome: new FormControl('', { nonNullable: true, validators: Validators.required }),
    celular: new FormControl<string | null>(null, seEditado(Validators.minLength(14))),
    email: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.email] }),
    senha: new FormControl('', { nonNullable: true, validators: REGRAS_DA_SENHA }),
    confirmaSenha: new FormControl('', { nonNullable: true, validators: REGRAS_DA_SENHA }),
  });
  /**
   * The computed values below read the form through this, so they follow each change of a field.
   */
  private readonly valores = valoresDe(this.form);
  protected readonly tipo = computed(() => this.valores().tipo);
  protected readonly isEntregador = computed(() => this.tipo() === TipoUsuario.entregador);
  /**
   * Permissions on orders have a meaning only for someone whose menu includes orders.
   */
  protected readonly exibePedidos = computed(() => this.valores().menu.includes(PermissaoMenu.pedidos));
  protected readonly modos = computed(() => modosEscolhidos(this.valores().tiposPedidos));

  protected readonly alteraSenha = signal(false);
  /**
   * A new member needs a password from the start; for an existing one the fields appear only once
   * alteraSenha is on.
   */
  protected readonly exibeSenha = computed(() => !this.uid() || this.alteraSenha());

  /** What the back end says to the change. */
  private resposta = '';
  private readonly editor = new Editor(
    this.form,
    this.uid,
    {
      // A member that is not found is passed on as it is, since emCampos would fail on it.
      buscarPorId: (uid) => this.service.buscar(uid).pipe(map((membro) => membro && emCampos(membro))),
      cadastrar: () => this.gravar(),
      // The same method as for hiring, because the uid inside the user tells the two cases apart.
      atualizar: () => this.gravar(),
    },
    {
      // A function, because the text is known only after gravar has received the answer.
      feito: () => this.resposta,
      tituloDaFalha: 'Erro',
      falha: 'Ocorreu um erro inesperado. Tente novamente ou solicite suporte!',
    },
  );

  constructor() {
    // An effect, because uid has no value yet while the constructor runs. It also repeats the work
    // whenever the fields are shown or hidden.
    effect(() => this.senhaForm(this.exibeSenha()));
  }

  protected async salvar(): Promise<void> {
    const { email, senha, confirmaSenha } = this.form.getRawValue();
    // For an invalid form this is false, and so is the next condition, which leaves Editor to deal
    // with it. A reserved e-mail is reported before a differing password.
    const reservado = this.form.valid && recusaDoEmail(email, this.authService.usuario);
    if (reservado) this.msgService.exibirToast(reservado, 5000);
    else if (this.form.valid && senha !== confirmaSenha) {
      // Validators see one field each, so the comparison is made here. Hidden password fields were
      // both reset and therefore match.
      this.msgService.exibirToast('A confirmação é diferente da senha.');
    } else await this.editor.salvar();
  }

  /** Another role begins with its own permissions, whatever was chosen before. */
  protected definePermissoes({ detail }: SelectCustomEvent<TipoUsuario>): void {
    // The null comes first so that a role which sets no order modes clears those of the previous
    // one, while a role that does set them overrides it.
    this.escolher({ tiposPedidos: null, ...permissoesDoPapel(detail.value) });
  }

  protected changeTiposPedidos({ detail }: SelectCustomEvent<ModoPedido[]>): void {
    // Turns the chosen modes into the shape that is stored; modosEscolhidos reads them back from
    // it for the selection.
    this.escolher({ tiposPedidos: acessoAosModos(detail.value) });
  }

  /** Who he is need not be typed again. */
  protected escolherEntregador({ detail }: SelectCustomEvent<Entregador>): void {
    // Fills only what is empty: with 'Ana' typed and no phone, the name stays and the deliverer's
    // phone is taken over.
    const { nome, celular } = this.form.getRawValue();
    if (!nome.trim()) this.escolher({ nome: detail.value.nome });
    if (!celular) this.escolher({ celular: detail.value.celular });
  }

  /** What is not shown is neither required nor sent. */
  private senhaForm(exibe: boolean): void {
    const { senha, confirmaSenha } = this.form.controls;
    for (const campo of [senha, confirmaSenha]) {
      // A disabled control does not count for the form's validity, so a member can be saved
      // without touching the password.
      if (exibe) campo.enable();
      else {
        // Needed besides disabling, because getRawValue also reads disabled controls, and a
        // password typed before the fields were hidden would still be sent.
        campo.reset();
        campo.disable();
      }
    }
  }

  private escolher(valores: typeof this.form.value): void {
    this.form.patchValue(valores);
    // patchValue does not mark controls as edited, so it is done here. Each key has to be the name
    // of a control, or get returns null and this fails.
    for (const nome of Object.keys(valores)) this.form.get(nome)!.markAsDirty();
  }

  private async gravar(): Promise<void> {
    // Takes out what is stored elsewhere or in another shape. confirmaSenha is named just to keep
    // it out of dados.
    const { menu, pedidos, tiposPedidos, senha, confirmaSenha, locais, tipo, ...dados } = this.form.getRawValue();
    // tiposPedidos is left out altogether when no modes were set. With a single unit the field is
    // not asked for, and the id of that unit is used whatever the form holds; with several, the
    // choice counts.
    const usuario = {
      ...dados,
      tipo: tipo!,
      uid: this.uid(),
      permissoes: { menu, pedidos, ...(tiposPedidos && { tiposPedidos }) },
      locais: this.unidades.length > 1 ? locais : this.unidades.map(({ id }) => id!),
    };
    // The password travels apart from the user, so it does not become part of the member's data
    // here.
    this.resposta = await this.service.salvar(usuario, senha);
  }
}

/** A member's document as the form has it. */
function emCampos({ permissoes, celular, ...membro }: Membro) {
  // A missing number becomes null, the value the celular field has when it is empty.
  const numero = celularDaConta(celular ?? undefined) || null;
  // The permissions are spread flat because the form has menu, pedidos and tiposPedidos as fields
  // of their own. A member stored without any gets those of the role.
  return { ...membro, celular: numero, ...(permissoes ?? permissoesDoPapel(membro.tipo)) };
}
