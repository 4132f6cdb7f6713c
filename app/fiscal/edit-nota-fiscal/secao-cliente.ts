import { Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import type { InputCustomEvent } from '@ionic/angular';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { Usuario } from '../../accounts/usuario';
import type { Endereco } from '../../core/business-document/endereco';
import { avisarFalha } from '../../core/data/avisar-falha';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { ClienteService } from '../../customers/cliente.service';
import { PesquisaClientePage } from '../../customers/pesquisa-cliente/pesquisa-cliente.page';
import { AcharEndereco } from '../../delivery/achar-endereco.service';
import { BuscaEndereco } from '../../delivery/busca-endereco/busca-endereco';
import { lerEndereco } from '../../delivery/busca-endereco/texto-da-busca';
import { INDICADORES_ESTADUAIS } from '../indicadores-estaduais';
import { NotaEmEdicao } from './nota-em-edicao';

/** A tap on a suggestion comes after the field was left. */
const TEMPO_DO_TOQUE_MS = 500;

/** For whom the receipt is: somebody of the register, or who is typed in. */
@Component({
  selector: 'cliente-da-nota',
  imports: [
    BuscaEndereco,
    Campo,
    IonInput,
    IonSelect,
    IonSelectOption,
    Mascara,
    PesquisaClientePage,
    ReactiveFormsModule,
  ],
  templateUrl: './secao-cliente.html',
  styleUrl: './secao.scss',
})
export class SecaoCliente {
  protected readonly edicao = inject(NotaEmEdicao);
  protected readonly acharEndereco = inject(AcharEndereco);
  protected readonly lerEndereco = lerEndereco;
  private readonly errorHandlerService = inject(ErrorHandlerService);

  protected readonly clientes = toSignal(inject(ClienteService).clientes$.pipe(avisarFalha()), { initialValue: [] });
  /** The field below which customers are suggested. */
  protected readonly opcaoPesquisa = signal<string | undefined>(undefined);
  private readonly pesquisa = viewChild(PesquisaClientePage);
  private fechamento?: ReturnType<typeof setTimeout>;
  private ultimaBusca = 0;

  protected readonly indicadores = INDICADORES_ESTADUAIS;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.fechamento));
  }

  protected pesquisarPorTermo({ detail }: InputCustomEvent, campo: string): void {
    clearTimeout(this.fechamento);
    this.opcaoPesquisa.set(campo);
    // The list for this field may only just be coming.
    setTimeout(() => this.pesquisa()?.procurarClientePorTermo(detail.value, this.chave(), true));
  }

  protected fecharPesquisa(): void {
    clearTimeout(this.fechamento);
    this.fechamento = setTimeout(() => this.opcaoPesquisa.set(undefined), TEMPO_DO_TOQUE_MS);
  }

  protected escolherCliente(cliente: Usuario): void {
    this.opcaoPesquisa.set(undefined);
    this.edicao.escolherCliente(cliente);
  }

  /** Of several searches the last one decides. */
  protected async usarAchado(busca: Promise<Endereco | undefined>): Promise<void> {
    const vez = ++this.ultimaBusca;
    try {
      const endereco = await busca;
      if (endereco && vez === this.ultimaBusca) this.edicao.usarEndereco(endereco);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  private chave() {
    const { uid, id } = this.edicao.cliente() ?? {};
    return { uid: uid ?? undefined, id: id ?? undefined };
  }
}
