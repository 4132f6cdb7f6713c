/*
 * Loads the stock items and leaves searching, ticking and handing back to the embedded
 * EscolherVarios. When its list is empty or a search finds nothing, a button to register a new
 * item appears; after that the ticks start over and the items are read again.
 */
import { Component, inject, input, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { EscolherVarios } from '../escolher-varios';
import { lerInsumos } from '../ler-do-estoque';

/** Ticks stock items, those of `insumosAtivos` beforehand. */
@Component({
  selector: 'page-escolher-insumos',
  imports: [EscolherVarios, IonButton],
  template: `
    <escolher-varios
      #escolha
      titulo="Escolher Insumos"
      vazia="Não há nenhum insumo cadastrado"
      semResultado="Nenhum insumo correspondente a pesquisa"
      [registros]="leitura.dados()"
      [ativos]="insumosAtivos()"
    >
      @if (escolha.lista.situacao() === 'vazia' || escolha.lista.situacao() === 'nada encontrado') {
        <div class="abaixo-da-lista">
          <ion-button fill="clear" (click)="abrirCadastro(escolha)">Cadastrar novo insumo</ion-button>
        </div>
      }
    </escolher-varios>
  `,
})
export class EscolherInsumosPage implements OnInit {
  readonly insumosAtivos = input<string[]>([]);

  private readonly navegacao = inject(NavegacaoService);
  protected readonly leitura = lerInsumos();

  ngOnInit(): void {
    // Not awaited, so the screen is drawn first; EscolherVarios accepts undefined records until
    // the answer is there.
    void this.leitura.ler();
  }

  protected async abrirCadastro(escolha: EscolherVarios): Promise<void> {
    await this.navegacao.abrirModal('EditInsumoPage');
    // Puts the ticks back to the ids in insumosAtivos. The reading comes after the modal call has
    // settled, so that it does not run ahead of it.
    escolha.recomecar();
    void this.leitura.ler();
  }
}
