import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { AuthService } from '../../accounts/auth.service';
import type { ProdutoAVenda } from '../../catalog/choices/escolhas';
import { numero } from '../../core/dinheiro';
import { MaisLinhas } from '../../core/lists/mais-linhas';
import { Paginas } from '../../core/lists/paginas';
import { MsgService } from '../../core/messages/msg.service';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { pesosOferecidos } from './pesos';

/** Chooses a weight. A modal screen that hands back `{ valor }` in kg. */
@Component({
  selector: 'page-escolher-peso',
  imports: [CabecalhoTela, IonContent, MaisLinhas],
  templateUrl: './escolher-peso.page.html',
  styleUrl: './escolher-peso.page.scss',
})
export class EscolherPesoPage {
  readonly produto = input.required<ProdutoAVenda>();
  /** What is left of it in stock, in kg, when no more than that can be sold. */
  readonly quantidadeEstoque = input<number>();
  readonly pesoAtual = input<number>();

  private readonly sair = inject(NavegacaoService).saidaDaTela();
  private readonly msgService = inject(MsgService);

  protected readonly equipe = inject(AuthService).isEquipe();
  protected readonly pesos = computed(() => pesosOferecidos(this.produto(), this.quantidadeEstoque()));
  protected readonly paginas = new Paginas(this.pesos);
  /** The quickest choices stand at the top. */
  protected readonly atalhos = computed(() => this.pesos().filter(({ v }) => v === 1 || v === 2));
  protected readonly custom = linkedSignal(() => String(this.pesoAtual() ?? ''));

  protected async escolher(valor: number): Promise<void> {
    await this.sair({ valor });
  }

  /** The staff may sell any weight. */
  protected async escolherCustom(): Promise<void> {
    if (!this.custom()) return;
    const valor = numero(this.custom());
    if (valor > 0) await this.escolher(valor);
    else this.msgService.exibirAlert('Erro ao verificar o peso', 'Digite somente números.\nEx: 0.500\nEx: 1.550');
  }
}
