/*
 * Lists the customers who buy on credit and opens a menu for each. By default only those who owe
 * something show; a toggle brings in the rest. From the menu the user goes to the customer's open
 * or paid sales, sets his day of charge, or saves a PDF of what he owes. The list is live, so it
 * follows a payment or a change of settings without being loaded again.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { checkmarkDoneOutline, createOutline, documentOutline, logoUsd } from 'ionicons/icons';
import { avisarFalha } from '../../core/data/avisar-falha';
import { dinheiro, numero } from '../../core/dinheiro';
import { salvarPdf } from '../../core/export/exportar';
import { Lista } from '../../core/lists/lista';
import { MenuDaLinha, type EntradaDoMenu } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { SituacaoClientePrazo, type ClientePrazo } from '../venda-prazo';
import { VendaPrazoService } from '../venda-prazo.service';

// The menu below refers to these icons by name, such as "logo-usd" for `logoUsd`, so they have to
// be registered first.
addIcons({ checkmarkDoneOutline, createOutline, documentOutline, logoUsd });

const FALHA_NO_PDF =
  'Ocorreu um erro inesperado ao tentar gerar o PDF deste cliente. Tente novamente mais tarde ou contate o suporte.';

/** Who buys on credit, and what each of them owes. */
@Component({
  selector: 'page-vendas-prazo',
  imports: [IonToggle, PARTES_DA_LISTA],
  template: `
    <cabecalho-tela titulo="Vendas a Prazo" />
    <ion-content>
      <div class="ajustes">
        <ion-toggle [checked]="todos()" (ionChange)="todos.set($event.detail.checked)">
          Exibir clientes sem pendências?
        </ion-toggle>
      </div>
      <linhas-da-lista [lista]="clientes">
        @for (cliente of clientes.visiveis(); track cliente.id) {
          <ion-item button detail="false" (click)="opcoes(cliente)">
            <ion-label>
              <h2>{{ cliente.nome }}</h2>
              <p>{{ cliente.celular }}</p>
              <p>Valor a Pagar: {{ dinheiro(cliente.valorPendenteTotal) }}</p>
              <p [class.erro]="isInadimplente(cliente)">Situação: {{ cliente.situacao || 'A definir' }}</p>
            </ion-label>
          </ion-item>
        }
        <div class="ajuda">
          <h2>Nenhum cliente para exibir</h2>
          <p>Aqui aparecem os clientes que compraram para pagar depois.</p>
        </div>
      </linhas-da-lista>
    </ion-content>
  `,
  styles: `
    .erro {
      font-weight: 650;
      color: var(--erro);
    }
  `,
})
export class VendasPrazoPage {
  private readonly vendaPrazoService = inject(VendaPrazoService);
  private readonly navegacao = inject(NavegacaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);

  /** Also those who owe nothing. */
  protected readonly todos = signal(false);
  private readonly _clientes = toSignal(this.vendaPrazoService.listarClientes().pipe(avisarFalha()));
  /**
   * An amount that is missing counts like 0: the customer shows only with the toggle on. Before
   * the first answer the result is undefined, not an empty list.
   */
  protected readonly clientes = new Lista(
    computed(() => this._clientes()?.filter(({ valorPendenteTotal }) => this.todos() || valorPendenteTotal)),
  );

  protected readonly dinheiro = dinheiro;

  /**
   * A customer without a `situacao` is not marked in red; the template shows "A definir" for him.
   */
  protected isInadimplente({ situacao }: ClientePrazo): boolean {
    return situacao === SituacaoClientePrazo.inadimplente;
  }

  protected async opcoes(cliente: ClientePrazo): Promise<void> {
    const { id, nome, valorPendenteTotal } = cliente;
    // `quais` carries the inputs that tell `PedidosPendentesPage` which sales to show; without
    // `pendentes` or `pagos` it would list nothing.
    const verVendas = (titulo: string, quais: object) =>
      this.navegacao.abrir('PedidosPendentesPage', { id, nome: nome ?? '', titulo, ...quais });
    // Gives a list of one entry or none, to be spread into the menu. Who owes nothing gets neither
    // the entry to receive money nor the PDF.
    const quandoDeve = (entrada: EntradaDoMenu) => (valorPendenteTotal ? [entrada] : []);
    await this.menuDaLinha.abrirCom(
      { titulo: nome ?? '' },
      ...quandoDeve({
        texto: 'Pedidos Pendentes / Receber',
        icone: 'logo-usd',
        // Only this entry passes `pagar`; the paid sales are opened without it.
        abrir: () => verVendas('Pedidos Pendentes', { pendentes: true, pagar: true }),
      }),
      {
        texto: 'Pedidos Pagos',
        icone: 'checkmark-done-outline',
        abrir: () => verVendas('Pedidos Pagos', { pagos: true }),
      },
      { texto: 'Alterar Configuração', icone: 'create-outline', abrir: () => this.config(cliente) },
      ...quandoDeve({ texto: 'Gerar PDF', icone: 'document-outline', abrir: () => this.gerarPdf(cliente) }),
    );
  }

  /** Asks on which day of the month the customer is charged. */
  private async config({ id, nome }: ClientePrazo): Promise<void> {
    const resposta = await this.msgService.pedirTexto({
      titulo: nome ?? '',
      texto: 'Dia da cobrança',
      rotulo: 'Dia da cobrança',
      exemplo: 'Informe o dia',
      numero: { min: 1, max: 31 },
      desistir: 'Voltar',
      confirmar: 'Confirmar',
      // Accepts whatever is typed; the checks follow once the dialog has answered.
      aceitar: () => true,
    });
    // Undefined ends quietly, whereas an empty answer gets a hint below.
    if (resposta === undefined) return;
    if (!resposta) return this.msgService.exibirToast('Para salvar, informe o dia da cobrança!');
    const diaFaturamento = numero(resposta);
    // Has to come before saving: `atualizarDiaCobrar` skips a 0 without an error, and the message
    // of success would then appear though nothing was stored. It also turns away 2.5 and 32. The
    // 31 is accepted although some months are shorter.
    if (!Number.isInteger(diaFaturamento) || diaFaturamento < 1 || diaFaturamento > 31) {
      return this.msgService.exibirToast('Informe um dia de 1 a 31!');
    }
    const salvar = () => this.vendaPrazoService.atualizarDiaCobrar({ id, diaFaturamento });
    const falha = { aviso: 'Houve um problema ao alterar, solicite suporte!' };
    // Success is announced only if `executar` reports that saving worked.
    if (await this.acaoService.executar(salvar, falha)) this.msgService.exibirToast('Alterado com sucesso!');
  }

  private async gerarPdf({ id, nome }: ClientePrazo): Promise<void> {
    // Fetching the sales is part of the action, so a customer who no longer exists, for whom
    // `buscarPendentes` throws, ends in the same failure as a PDF that cannot be made.
    const gerar = async () =>
      salvarPdf(`Vendas a Prazo - ${nome}.pdf`, await this.vendaPrazoService.buscarPendentes(id));
    await this.acaoService.executar(gerar, 'Aviso', FALHA_NO_PDF);
  }
}
