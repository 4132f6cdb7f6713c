import { computed, inject, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { addIcons } from 'ionicons';
import { checkmarkCircle, checkmarkDoneOutline, createOutline, trashOutline } from 'ionicons/icons';
import { filter, switchMap, type Observable } from 'rxjs';
import { avisarFalha } from '../../core/data/avisar-falha';
import { tabela, type Coluna } from '../../core/export/tabela';
import { Lista } from '../../core/lists/lista';
import { MenuDaLinha } from '../../core/lists/menu-da-linha';
import { procurarPor } from '../../core/lists/procurar-por';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { limitesDe, type Periodo } from '../../core/time/periodos';
import type { Conta } from '../conta';
import { StatusFinanceiro } from '../despesa';
import { excluirDeVez } from '../excluir-de-vez';

addIcons({ checkmarkCircle, checkmarkDoneOutline, createOutline, trashOutline });

type Texto = string | null | undefined;

interface ServicoDeContas<T> {
  listarPorData(inicio: Date, termino: Date): Observable<T[]>;
  excluir(id: string): Promise<void>;
}

/** In what the lists of expenses and revenues differ. */
interface Descricao<T> {
  titulo: string;
  nome: string;
  nenhuma: string;
  /** What stands between the description of a row and its amount. */
  colunas: Coluna<T>[];
  /** By which texts a row is found. */
  procurar: (conta: T) => Texto[];
  edicao: 'EditDespesaPage' | 'EditReceitaPage';
  pagamento: 'PagarDespesaPage' | 'PagarReceitaPage';
}

/** The expenses or revenues that are due in a period, and what can be done with them. Made together with the screen. */
export class Contas<T extends Conta> {
  readonly periodo = signal<Periodo | undefined>(undefined);
  readonly lista: Lista<T>;
  readonly tabela = computed(() =>
    tabela(this.lista.visiveis(), [
      { titulo: 'Descrição', valor: ({ descricao }) => descricao },
      ...this.descricao.colunas,
      { titulo: 'Valor', valor: ({ valor }) => valor, tipo: 'dinheiro' },
      { titulo: 'Vencimento', valor: ({ dataVencimento }) => dataVencimento, tipo: 'data' },
    ]),
  );

  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);

  constructor(
    private readonly servico: ServicoDeContas<T>,
    readonly descricao: Descricao<T>,
  ) {
    const doPeriodo = toObservable(this.periodo).pipe(
      filter(Boolean),
      switchMap((periodo) => {
        const { inicio, termino } = limitesDe(periodo);
        return servico.listarPorData(inicio, termino);
      }),
      avisarFalha(),
    );
    this.lista = new Lista(toSignal(doPeriodo), procurarPor(descricao.procurar));
  }

  async abrirCadastro(): Promise<void> {
    await this.navegacao.abrir(this.descricao.edicao);
  }

  async editar({ id }: Conta): Promise<void> {
    await this.navegacao.abrir(this.descricao.edicao, { id });
  }

  async pagar({ id }: Conta): Promise<void> {
    await this.navegacao.abrirModal(this.descricao.pagamento, { id });
  }

  async excluir({ id, descricao }: Conta): Promise<void> {
    await this.menuDaLinha.gravar(
      excluirDeVez(`a ${this.descricao.nome} ${descricao}`, () => this.servico.excluir(id)),
    );
  }

  foiPaga({ status }: Conta): boolean {
    return status === StatusFinanceiro.pago;
  }
}
