/*
 * Adds, alters, removes and reorders the option groups held in the product form. Adding and
 * altering share one modal and differ in the parameters they pass: the groups already present, or
 * the single group to alter. Whatever comes back is put into a new array and written through
 * mudar, so the control's old array is not modified.
 */
import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { createOutline, removeOutline } from 'ionicons/icons';
import { editar } from '../../../../core/forms/edicao';
import { MsgService } from '../../../../core/messages/msg.service';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import type { ParametrosDe } from '../../../../telas';
import type { OpcaoProduto } from '../../../produto';
import { EdicaoDoProduto } from '../edicao-do-produto';
import { ListaDoProduto } from './lista-do-produto';

addIcons({ createOutline, removeOutline });

/** The option groups of the product: copies, each with the items that this product offers. */
@Component({
  selector: 'opcoes-do-produto',
  imports: [IonButton, IonIcon, IonToggle, ListaDoProduto, ReactiveFormsModule],
  templateUrl: './opcoes-do-produto.html',
  styleUrl: './linhas-do-produto.scss',
})
export class OpcoesDoProduto {
  private readonly navegacao = inject(NavegacaoService);
  private readonly msgService = inject(MsgService);
  protected readonly edicao = inject(EdicaoDoProduto);
  private readonly opcoes = this.edicao.form.controls.opcoes;

  protected readonly nome = ({ nome }: OpcaoProduto): string => nome;

  protected mudar(opcoes: OpcaoProduto[]): void {
    editar(this.opcoes, opcoes);
  }

  protected async escolherOpcao(): Promise<void> {
    // The modal is given the groups that the product already has, along with no group to alter.
    const produto = { opcoes: this.opcoes.value };
    const opcao = await this.escolher({ produto });
    if (opcao) this.mudar([...this.opcoes.value, opcao]);
  }

  protected async alterarOpcao(opcao: OpcaoProduto): Promise<void> {
    const alterada = await this.escolher({ opcao });
    // The result takes the place of the group with the same id, so the order is kept. Comparing
    // ids instead of objects also finds the group if its object was replaced while the modal was
    // open.
    if (alterada) this.mudar(this.opcoes.value.map((outra) => (outra.id === opcao.id ? alterada : outra)));
  }

  protected async removerOpcao({ id }: OpcaoProduto): Promise<void> {
    if (!(await this.msgService.perguntar('Aviso', 'Excluir opção do produto?'))) return;
    // The list is read after the answer, so the filter works on its current content.
    this.mudar(this.opcoes.value.filter((outra) => outra.id !== id));
  }

  /**
   * Resolves to undefined when nothing was chosen, which both callers take as leaving the list
   * alone.
   */
  private escolher(parametros: ParametrosDe<'EscolhaOpcoesPage'>): Promise<OpcaoProduto | undefined> {
    return this.navegacao.abrirModal('EscolhaOpcoesPage', parametros);
  }
}
