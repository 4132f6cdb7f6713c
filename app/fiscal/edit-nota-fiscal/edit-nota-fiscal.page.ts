/*
 * Lets a person write a receipt in three segments and then has it saved and issued. The draft
 * lives in NotaEmEdicao, which is provided by this page, so each opened page has its own and the
 * sections share it. Finishing first checks for gaps and the discount, then reads the draft into a
 * receipt, and issues it through ContatoFiscal. The id stays the same over repeated tries, and
 * together with the flag `enviada` it keeps a lost answer from leading to a second receipt. Only
 * after success is a newly typed customer registered and the page left.
 */
import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import type { SegmentCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { AuthService } from '../../accounts/auth.service';
import type { Usuario } from '../../accounts/usuario';
import { dinheiro } from '../../core/dinheiro';
import { BotaoSalvar } from '../../core/forms/botao-salvar';
import { perguntarAoSair } from '../../core/forms/perguntar-ao-sair';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { TimeService } from '../../core/time/time.service';
import { ClienteService } from '../../customers/cliente.service';
import { ContatoFiscal } from '../contato-fiscal.service';
import { podeReenviar, TipoNotaFiscal, type NotaFiscal, type RespostaNotaFiscal } from '../nota-fiscal';
import { NotaFiscalService } from '../nota-fiscal.service';
import { faltaNaNota } from './falta-na-nota';
import { temPreco } from './linha-da-nota';
import { NotaEmEdicao } from './nota-em-edicao';
import { SecaoCliente } from './secao-cliente';
import { SecaoDados } from './secao-dados';
import { SecaoProdutos } from './secao-produtos';

type Segmento = 'dados' | 'produtos' | 'cliente';

/** Writes a receipt that belongs to no order, and has it issued. */
@Component({
  selector: 'page-edit-nota-fiscal',
  imports: [
    BotaoSalvar,
    CabecalhoTela,
    IonContent,
    IonFooter,
    IonSegment,
    IonSegmentButton,
    SecaoCliente,
    SecaoDados,
    SecaoProdutos,
  ],
  providers: [NotaEmEdicao],
  templateUrl: './edit-nota-fiscal.page.html',
  styleUrl: './edit-nota-fiscal.page.scss',
})
export class EditNotaFiscalPage implements OnInit {
  readonly tipo = input<TipoNotaFiscal>(TipoNotaFiscal.nfce);
  /** A stored receipt to go on with, in place of a new one. */
  readonly id = input<string>();
  /** For whom it is, if that is known. */
  readonly cliente = input<Usuario>();

  private readonly notaFiscalService = inject(NotaFiscalService);
  private readonly contatoFiscal = inject(ContatoFiscal);
  private readonly clienteService = inject(ClienteService);
  private readonly authService = inject(AuthService);
  private readonly timeService = inject(TimeService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  protected readonly edicao = inject(NotaEmEdicao);
  /**
   * Lines are counted separately, because adding products does not show in the dirty state of the
   * form.
   */
  private readonly sair = perguntarAoSair(() => this.edicao.form.dirty || this.edicao.linhas().length > 0);

  protected readonly opcao = signal<Segmento>('dados');
  protected readonly total = computed(() => dinheiro(this.edicao.total()));
  /** The parts in which something is missing, once somebody has tried to issue it. */
  protected readonly incompletas = computed(() => {
    // The `invalid` flags are plain properties and not signals. Reading the values here is what
    // makes this run again when the form changes.
    this.edicao.valores();
    const { form, linhas, tentouSalvar } = this.edicao;
    // Apart from `fp`, every control counts towards the customer segment, so a new control lands
    // there unless it is taken out here too.
    const { fp, ...outros } = form.controls;
    const tentou = tentouSalvar();
    return {
      dados: tentou && fp.invalid,
      produtos: tentou && (!linhas().length || !linhas().every(temPreco)),
      cliente: tentou && Object.values(outros).some(({ invalid }) => invalid),
    };
  });

  /** Chosen beforehand: after a lost answer the same receipt is asked for again, and not a second one. */
  private idDaNota = this.notaFiscalService.novoId();
  /**
   * True once a receipt may already be stored under `idDaNota`, so that `emitir` looks it up
   * before writing over it.
   */
  private enviada = false;

  ngOnInit(): void {
    // The draft has to be started before a stored receipt or a customer is put into it. If both
    // are given, the stored receipt wins and the customer input is ignored.
    this.edicao.comecar(this.tipo());
    const id = this.id();
    const cliente = this.cliente();
    if (id) void this.acaoService.executar(() => this.reabrir(id), 'Falha ao carregar');
    else if (cliente) this.edicao.escolherCliente(cliente);
  }

  protected escolherSegmento({ detail }: SegmentCustomEvent): void {
    this.opcao.set(detail.value as Segmento);
  }

  protected async finalizar(): Promise<void> {
    // Touching the controls and setting the flag come before the check, so the gaps are marked on
    // the screen even when it stops here.
    this.edicao.form.markAllAsTouched();
    this.edicao.tentouSalvar.set(true);
    const falta = this.falta();
    if (falta) {
      this.msgService.exibirToast(falta);
      return;
    }
    if (!this.edicao.conferirDesconto()) return;
    const { uid, nome } = this.authService.usuario ?? {};
    const nota = this.edicao.lerNota(this.idDaNota, uid ? { uid, nome: nome ?? '' } : null);
    // On failure the page stays open with the draft and the same id, ready for another try.
    if (!(await this.contatoFiscal.emitir(() => this.emitir(nota)))) return;
    // Not awaited, so registering the customer does not hold up leaving the page. It catches its
    // own errors.
    void this.registrarCliente(nota);
    await this.sair();
  }

  private async reabrir(id: string): Promise<void> {
    const nota = await this.notaFiscalService.buscarUmaVezPorId(id);
    // If nothing is stored under the id, the page goes on as a new receipt with the id chosen
    // beforehand.
    if (!nota) return;
    this.edicao.reabrir(nota);
    // From here on, saving goes to the stored receipt. The flag makes `emitir` check its current
    // status first, as it may have been issued since.
    this.idDaNota = id;
    this.enviada = true;
    const cliente = nota.cliente?.uid ?? nota.cliente?.id;
    // With the customer set, `registrarCliente` knows that this person need not be registered
    // again.
    if (cliente) this.edicao.cliente.set(await this.clienteService.buscar(cliente));
  }

  /**
   * Gathers the state of the draft for faltaNaNota. The address counts only for a delivery, and
   * form.invalid catches what the named controls do not cover, such as `fp`.
   */
  private falta(): string | undefined {
    const { form, isEntrega, linhas } = this.edicao;
    const { nome, celular, cpfCnpj, logradouro, numero: porta, bairro, cidade, uf } = form.controls;
    return faltaNaNota({
      clienteIncompleto: [nome, celular, cpfCnpj].some(({ invalid }) => invalid),
      enderecoIncompleto: isEntrega() && [logradouro, porta, bairro, cidade, uf].some(({ invalid }) => invalid),
      semProdutos: !linhas().length,
      camposIncompletos: form.invalid || !linhas().every(temPreco),
      cpfCnpj: cpfCnpj.value,
    });
  }

  private async emitir(nota: NotaFiscal & { id: string }): Promise<RespostaNotaFiscal> {
    // What was issued although its answer was lost must not become a draft again.
    const guardada = this.enviada ? await this.notaFiscalService.buscarUmaVezPorId(this.idDaNota) : undefined;
    // Stored when there is nothing yet or when what is there may be sent again. A receipt in any
    // other state is left alone, and only the issuing is asked for.
    if (!guardada || podeReenviar(guardada)) await this.notaFiscalService.salvar(nota);
    // Set between saving and issuing: if the answer to the issuing is lost, the next try reads the
    // stored receipt first. If saving itself fails on the first try, the flag stays false.
    this.enviada = true;
    return this.notaFiscalService.emitirSemPedido(this.idDaNota);
  }

  /** Who was typed in is known from now on. The receipt is issued, whatever comes of it. */
  private async registrarCliente({ cliente, endereco }: NotaFiscal): Promise<void> {
    // Somebody without a name cannot be registered, and a customer who was picked rather than
    // typed in is known already.
    if (!cliente?.nome || this.edicao.cliente()) return;
    const { nome, email, celular, cpfCnpj, indicadorEstadual, inscricaoEstadual } = cliente;
    // Keeps the digits alone, and null when none are left. For example '529.982.247-25' becomes
    // '52998224725', whose 11 digits make it a CPF; a CNPJ has 14 and goes into the other field.
    const digitos = cpfCnpj?.replace(/\D/g, '') || null;
    const empresa = Boolean(digitos && digitos.length > 11);
    try {
      await this.clienteService.cadastrar({
        nome,
        email,
        celular,
        indicadorEstadual,
        inscricaoEstadual,
        cpf: empresa ? null : digitos,
        cnpj: empresa ? digitos : null,
        enderecos: endereco ? [endereco] : [],
        dataCadastro: await this.timeService.getTimestamp(),
      });
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }
}
