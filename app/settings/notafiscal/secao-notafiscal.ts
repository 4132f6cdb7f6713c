/*
 * Shows the receipt settings of the business and saves them in two places. The form follows the
 * stored settings through emCampos, and lerMudanca turns it back into a change. On saving,
 * conferir checks first, then the change is stored, and after that the merged settings go to the
 * fiscal service together with the certificate and its password. Those two live outside the form,
 * so they never become part of the stored change.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { archiveOutline } from 'ionicons/icons';
import { AuthService } from '../../accounts/auth.service';
import { EnderecoEscrito } from '../../core/business-document/endereco-escrito';
import type { Endereco } from '../../core/business-document/endereco';
import { LocalService } from '../../core/business-document/local.service';
import { Aparelho } from '../../core/device/aparelho';
import { comoDataUrl } from '../../core/device/como-data-url';
import { Campo } from '../../core/forms/campo';
import { cpfCnpjValido } from '../../core/forms/cpf-cnpj';
import { Mascara } from '../../core/forms/mascara';
import { Salvamento } from '../../core/forms/salvamento';
import { Segredo } from '../../core/forms/segredo';
import { seguirLocal } from '../../core/forms/seguir-local';
import { valoresDe } from '../../core/forms/valores-do-form';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { Recusa } from '../../core/recusa';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { REGIMES, SITUACOES_DE_PIS_E_COFINS } from '../../fiscal/codigos-fiscais/tabelas-fiscais';
import { NotaFiscalService } from '../../fiscal/nota-fiscal.service';
import { criarFormulario, emCampos, lerMudanca } from './formulario';

// Makes the icon known by name to ion-icon; this runs once, when the module is loaded.
addIcons({ archiveOutline });

/** Who issues the receipts of the business, how, and with which certificate. */
@Component({
  selector: 'secao-notafiscal',
  imports: [
    EnderecoEscrito,
    Campo,
    IonButton,
    IonIcon,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonToggle,
    Mascara,
    ReactiveFormsModule,
    Segredo,
  ],
  templateUrl: './secao-notafiscal.html',
  styleUrl: './secao-notafiscal.scss',
})
export class SecaoNotaFiscal {
  private readonly localService = inject(LocalService);
  private readonly notaFiscalService = inject(NotaFiscalService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly aparelho = inject(Aparelho);
  /**
   * Asked once, when the section is created; a later change of role does not reach this field.
   */
  protected readonly escolhePlano = inject(AuthService).isAdministrador();

  /**
   * Has to stay above the fields that take it: class fields are initialised from top to bottom,
   * and salvamento, local and valores each need the finished form.
   */
  protected readonly form = criarFormulario();
  private readonly salvamento = new Salvamento(this.form, {
    falha: 'Ocorreu um erro inesperado. Tente novamente!',
  });
  private readonly local = seguirLocal(this.form, ({ defNotaFiscal }) => emCampos(defNotaFiscal));

  /** The certificate and its password go to the back end with the save, and are kept nowhere. */
  protected readonly certificado = signal<string | undefined>(undefined);
  protected readonly senhaCertificado = new FormControl('', { nonNullable: true });

  protected readonly valores = valoresDe(this.form);
  private readonly guardada = computed(() => this.local()?.defNotaFiscal);
  protected readonly cadastrada = computed(() => Boolean(this.guardada()?.idFocusNFe));
  /**
   * Stored settings count as well as the form, so the answer stays true after NF-e is deselected,
   * until the stored switch is off too.
   */
  protected readonly exibeTributos = computed(() => {
    return this.guardada()?.nfeHabilitada || this.valores().tipos.includes('NF-e');
  });
  protected readonly regimes = REGIMES;
  protected readonly situacoes = SITUACOES_DE_PIS_E_COFINS;
  protected readonly obrigatorio = { required: 'Campo obrigatório' };
  /**
   * The keys are the names of validation errors; max belongs to the limit of 100 that
   * criarAliquota sets.
   */
  protected readonly errosDaAliquota = { ...this.obrigatorio, max: 'Digite no máximo 100' };

  salvar(): Promise<boolean> {
    // The assertion expects the business to be loaded already; salvar would fail here if it were
    // called earlier.
    const { id, defNotaFiscal: guardada } = this.local()!;
    // The change and the token are read before the save starts, so whatever happens to the form
    // while the requests run cannot alter them.
    const mudanca = lerMudanca(this.form, guardada);
    const { tokenProducao } = this.form.getRawValue();
    return this.salvamento.salvar(async () => {
      // Runs inside the save, so a refusal reaches Salvamento as a failure, and before the first
      // request, so nothing is stored when something is missing.
      this.conferir();
      await this.localService.atualizarDefNotaFiscal(id!, mudanca);
      // An empty field is sent as undefined, so the service can tell that no password was given.
      const senha = this.senhaCertificado.value || undefined;
      // mudanca carries only part of the settings. Laid over what was stored before, it gives the
      // service the full picture, with the new values winning.
      const def = { ...guardada, ...mudanca };
      await this.notaFiscalService.configurarEmpresa(def, this.certificado(), senha, mudanca.plano);
      // Without settings or hooks this is undefined, which counts as not registered yet. A hook is
      // created only if NF-e is chosen, a production token is filled in and no hook for 'nfe' was
      // stored.
      const avisada = guardada?.hooks?.some(({ evento }) => evento === 'nfe');
      if (mudanca.nfeHabilitada && tokenProducao && !avisada) await this.notaFiscalService.criarHookNFe(id!);
    });
  }

  protected async editarEnderecoNf(): Promise<void> {
    const { endereco } = this.form.controls;
    // The modal receives a copy of the address, so fields it changes before being dismissed do not
    // alter the value held by the form.
    const editado = await this.navegacao.abrirModal<'EditEnderecoPage', Endereco>('EditEnderecoPage', {
      endereco: endereco.value && { ...endereco.value },
      isEnderecoLocal: true,
      isLocalEditando: true,
      apenasRetornar: true,
    });
    if (!editado) return;
    // Setting a value from code does not mark it as edited, and lerMudanca leaves out pristine
    // fields; without this line the new address would not be stored.
    endereco.markAsDirty();
    endereco.setValue(editado);
  }

  /**
   * The installed app only shows a hint. Elsewhere the click on the file input opens the file
   * picker.
   */
  protected opcoesCertificado(escolha: HTMLInputElement): void {
    if (this.aparelho.instalado) this.msgService.exibirToast('Adicione o certificado pelo navegador!');
    else escolha.click();
  }

  protected async escolherCertificado({ files }: HTMLInputElement): Promise<void> {
    const arquivo = files?.[0];
    // Without a chosen file the certificate picked earlier stays as it is.
    if (!arquivo) return;
    try {
      // Each system has a name of its own for this kind of file; the content comes after it.
      const [, conteudo] = (await comoDataUrl(arquivo)).split(',');
      // Only the part after the comma is kept: 'data:x;base64,QUJD' leaves 'QUJD'. If reading
      // fails, this line is not reached and the earlier certificate remains.
      this.certificado.set(conteudo);
    } catch (erro) {
      this.acaoService.contarFalha(erro, { aviso: 'Erro ao carregar o certificado. Tente novamente.' });
    }
  }

  /**
   * Checks what the validators of the form do not cover. It throws at the first thing missing, so
   * people are told of one gap at a time, in the order written here.
   */
  private conferir(): void {
    const { cnpjNota, endereco } = this.form.getRawValue();
    const falta = (oQue: string) =>
      new Recusa(`Para salvar as configurações da Nota Fiscal, é necessário adicionar ${oQue}!`, 'Atenção');
    if (!cpfCnpjValido(cnpjNota)) throw falta('um CNPJ válido');
    if (this.cadastrada() && !this.certificado()) throw falta('o Certificado Digital A1 ');
    if (this.cadastrada() && !this.senhaCertificado.value) throw falta('a Senha do Certificado');
    // The address control has no validator of its own, so this is where an absent address, or one
    // without street, cep or city, is stopped.
    if (!endereco?.logradouro || !endereco.cep || !endereco.cidade) throw falta('o Endereço');
  }
}
