import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { switchMap, type Observable } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { centavos, dinheiro } from '../../core/dinheiro';
import { tabela, type Coluna, type Marca } from '../../core/export/tabela';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { CabecalhoTela } from '../../core/screens/cabecalho-tela';
import { dataLegivel } from '../../core/time/calendario';
import { diaEm } from '../../core/time/fuso';
import { limitesDe } from '../../core/time/periodos';
import { BalancoDiarioService } from '../balanco-diario.service';
import type { Conta } from '../conta';
import type { Despesa, StatusFinanceiro } from '../despesa';
import { DespesaService } from '../despesa.service';
import type { Receita } from '../receita';
import { ReceitaService } from '../receita.service';

/** What is due on a day may be paid on another. */
const SITUACOES: Record<StatusFinanceiro, { nome: string; marca: Marca }> = {
  PAGO: { nome: 'Pago', marca: 'verde' },
  PENDENTE: { nome: 'Pendente', marca: 'amarela' },
  VENCIDO: { nome: 'Vencido', marca: 'vermelha' },
  CANCELADO: { nome: 'Cancelado', marca: 'vermelha' },
};
const SITUACAO: Coluna<Conta> = {
  titulo: 'Situação',
  valor: ({ status }) => SITUACOES[status]?.nome,
  marca: ({ status }) => SITUACOES[status]?.marca,
};

const RECEITAS: Coluna<Receita>[] = [
  { titulo: 'Descrição', valor: ({ descricao }) => descricao },
  { titulo: 'Forma de Pagamento', valor: ({ formaPagamento }) => formaPagamento || '-' },
  SITUACAO,
  { titulo: 'Valor', valor: ({ valor }) => valor ?? 0, tipo: 'dinheiro' },
];

const DESPESAS: Coluna<Despesa>[] = [
  { titulo: 'Fornecedor', valor: ({ fornecedor }) => fornecedor?.nome || '-' },
  { titulo: 'Categoria', valor: ({ categoria }) => categoria?.descricao || '-' },
  { titulo: 'Descrição', valor: ({ descricao }) => descricao },
  SITUACAO,
  { titulo: 'Valor', valor: ({ valor }) => valor ?? 0, tipo: 'dinheiro' },
];

/** One day of the cash flow: what is due on it, and what has really come and gone. */
@Component({
  selector: 'page-dia-fluxo-caixa',
  imports: [CabecalhoTela, IonContent, TabelaNaTela],
  template: `
    <cabecalho-tela [titulo]="titulo()" />
    <ion-content>
      @for (lista of listas(); track lista.nome) {
        <section>
          <h2>{{ lista.nome }}</h2>
          <tabela-na-tela [nome]="lista.nome" [principal]="lista.principal" [tabela]="lista.tabela" />
          @if (lista.vazia) {
            <p class="nenhum">Nenhum lançamento!</p>
          }
        </section>
      }
      <section>
        <h2>Resultado</h2>
        <p>Pedidos: {{ dinheiro(balanco()?.totalPedidosPagos) }}</p>
        <p>Faturamento: {{ dinheiro(faturamento()) }}</p>
        <p>Total de despesas: {{ dinheiro(balanco()?.pagamentosRealizados) }}</p>
        <p>
          <b>Resultado: {{ dinheiro(balanco()?.resultadoPago) }}</b>
        </p>
      </section>
    </ion-content>
  `,
  styleUrl: '../extrato.scss',
})
export class DiaFluxoCaixaPage {
  private readonly receitaService = inject(ReceitaService);
  private readonly despesaService = inject(DespesaService);
  private readonly balancoDiarioService = inject(BalancoDiarioService);

  /** A moment of the day, as a text. */
  readonly dia = input.required<string>();

  protected readonly titulo = computed(() => `Fluxo - ${dataLegivel(diaEm(new Date(this.dia())))}`);

  private readonly receitas = this.doDia((inicio, termino) => this.receitaService.listarPorData(inicio, termino));
  private readonly despesas = this.doDia((inicio, termino) => this.despesaService.listarPorData(inicio, termino));
  private readonly balancos = this.doDia((inicio) => this.balancoDiarioService.buscarPorDia(inicio));

  protected readonly listas = computed(() => [
    {
      nome: 'Receitas',
      principal: 0,
      vazia: this.receitas()?.length === 0,
      tabela: tabela(this.receitas() ?? [], RECEITAS),
    },
    {
      nome: 'Despesas',
      principal: 2,
      vazia: this.despesas()?.length === 0,
      tabela: tabela(this.despesas() ?? [], DESPESAS),
    },
  ]);
  protected readonly balanco = computed(() => this.balancos()?.[0]);
  protected readonly faturamento = computed(() => {
    const { recebimentosRealizados, totalPedidosPagos } = this.balanco() ?? {};
    return (centavos(recebimentosRealizados) + centavos(totalPedidosPagos)) / 100;
  });
  protected readonly dinheiro = dinheiro;

  /** Live, from the first to the last moment of the day. */
  private doDia<T>(listar: (inicio: Date, termino: Date) => Observable<T[]>) {
    return toSignal(
      toObservable(this.dia).pipe(
        switchMap((momento) => {
          const dia = diaEm(new Date(momento));
          const { inicio, termino } = limitesDe({ inicio: dia, termino: dia });
          return listar(inicio, termino);
        }),
        avisarFalha(),
      ),
    );
  }
}
