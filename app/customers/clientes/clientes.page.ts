/*
 * Keeps a searchable list of customers on screen and acts on the one that is tapped. The live list
 * of `ClienteService` passes through the search into `clientes`, and both the title and the export
 * take what is found there. A tap hands the customer back when the page was opened to choose one;
 * otherwise it opens a menu built from the user's permissions and the business's settings. Changes
 * go through the service and return by the live list, so the page patches nothing itself.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { addIcons } from 'ionicons';
import {
  bicycleOutline,
  cartOutline,
  checkmarkOutline,
  closeOutline,
  lockClosedOutline,
  lockOpenOutline,
  personOutline,
  pricetagsOutline,
  walkOutline,
} from 'ionicons/icons';
import { AuthService } from '../../accounts/auth.service';
import { SenhaAdmService } from '../../accounts/senha-adm.service';
import { PermissaoMenu, PermissaoPedido, TipoUsuario, type Usuario } from '../../accounts/usuario';
import { AcaoSenhaAdm } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { BotaoExportar } from '../../core/export/botao-exportar';
import { salvarPlanilha } from '../../core/export/exportar';
import { tabela } from '../../core/export/tabela';
import { listaDe } from '../../core/lists/lista';
import { editar, excluir, MenuDaLinha, type EntradaDoMenu } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { MsgService } from '../../core/messages/msg.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { CaixaService } from '../../hours/caixa.service';
import { StatusHorario } from '../../hours/horario';
import { textoDoSaldo } from '../texto-do-saldo';
import { TipoPedido } from '../../orders/record/pedido';
import { AnalyticsService } from '../../analytics/analytics.service';
import { EventoAnalytics } from '../../analytics/eventos-analytics';
import { chaveDo } from '../chave-do-cliente';
import { celularDito } from '../cliente-conhecido';
import { ClienteService } from '../cliente.service';
import { procurarPessoas } from '../procurar-pessoas';
import { origemDoCliente } from './origem-do-cliente';
import { COLUNAS } from './planilha-dos-clientes';
import { temCredito } from './tem-credito';

// Menu entries name their icons by text, and Ionicons finds them only once registered:
// `personOutline` answers to 'person-outline'. A new icon in a menu needs its entry here too.
addIcons({
  bicycleOutline,
  cartOutline,
  checkmarkOutline,
  closeOutline,
  lockClosedOutline,
  lockOpenOutline,
  personOutline,
  pricetagsOutline,
  walkOutline,
});

/** The register of the business's customers. */
@Component({
  selector: 'page-clientes',
  imports: [BotaoExportar, PARTES_DA_LISTA],
  templateUrl: './clientes.page.html',
  styleUrl: './clientes.page.scss',
})
export class ClientesPage {
  /** Somebody wants a customer: the one that is tapped is handed back as `{ c }`. */
  readonly filtro = input(false);

  private readonly clienteService = inject(ClienteService);
  private readonly caixaService = inject(CaixaService);
  private readonly authService = inject(AuthService);
  private readonly senhaAdmService = inject(SenhaAdmService);
  private readonly acaoService = inject(AcaoService);
  private readonly msgService = inject(MsgService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly navegacao = inject(NavegacaoService);
  /**
   * Obtained while the page is being built and called later, with the chosen customer as its
   * result.
   */
  private readonly sair = this.navegacao.saidaDaTela();

  private readonly usuario = toSignal(this.authService.usuario$);
  /**
   * Also false until the user has arrived, because the signal starts as undefined.
   */
  protected readonly gerencia = computed(() => this.usuario()?.tipo === TipoUsuario.gerencia);
  private readonly local = toSignal(inject(LocalService).local$);
  private readonly fidelidade = computed(() => this.local()?.fidelidade);

  /**
   * `clientes$` is shared and rests for ten minutes after its last reader leaves, so a page opened
   * again within that time has its list at once.
   */
  protected readonly clientes = listaDe(this.clienteService.clientes$, procurarPessoas);
  /**
   * Counts what the search has found, not the whole register. While there is no list yet, or
   * nothing matches, the title has no number.
   */
  protected readonly titulo = computed(() => {
    const { length } = this.clientes.encontrados() ?? [];
    return length ? `Clientes (${length})` : 'Clientes';
  });

  /**
   * A template reaches only members of its class, so these imported functions are held as fields.
   */
  protected readonly chave = chaveDo;
  protected readonly celular = celularDito;
  protected readonly origem = origemDoCliente;
  protected readonly temCredito = temCredito;

  constructor() {
    // Sent once for each page that is built, not again when the user returns to one that still
    // exists.
    inject(AnalyticsService).enviarEvento(EventoAnalytics.listarClientes);
  }

  /** Undefined while the business has no loyalty programme. */
  protected saldo(cliente: Usuario): string | undefined {
    const { on, tipo } = this.fidelidade() ?? {};
    // A blocked customer's balance stays visible and is only marked, as in "Fidelidade: …
    // (desativado)".
    const desativado = cliente.fidelidadeBloqueada ? ' (desativado)' : '';
    return on ? `Fidelidade: ${textoDoSaldo(tipo, cliente)}${desativado}` : undefined;
  }

  protected async abrir(id?: string): Promise<void> {
    await this.navegacao.abrir('EditClientePage', { id });
  }

  protected async abrirOpcoes(cliente: Usuario): Promise<void> {
    // Choosing comes before everything else: no menu opens and no permission is looked at.
    if (this.filtro()) return this.sair({ c: cliente });
    const id = chaveDo(cliente);
    const { acessoMenu, acessoPedido } = this.authService;
    // Access to the orders menu is not enough; the right to register orders is needed as well.
    const registraPedido = acessoMenu(PermissaoMenu.pedidos) && acessoPedido(PermissaoPedido.cadastrar);
    await this.menuDaLinha.abrir(
      {
        texto: 'Detalhes',
        icone: 'person-outline',
        // `id` may hold either kind of key, so the flag tells the next page which: true for a
        // generated `id`, false for a customer who has only a `uid`.
        abrir: () => this.navegacao.abrir('DetailClientePage', { id, cadastroManual: Boolean(cliente.id) }),
      },
      ...(registraPedido
        ? [{ texto: 'Registrar Pedido', icone: 'cart-outline', abrir: () => this.fazerPedido(cliente) }]
        : []),
      ...(this.local()?.config?.vendaPrazo ? [this.alternarPrazo(cliente)] : []),
      this.alternarFidelidade(cliente),
      {
        texto: 'Ver Uso da Fidelidade',
        icone: 'pricetags-outline',
        abrir: () => this.navegacao.abrir('DetailFidelidadePage', { id }),
      },
      editar(() => this.abrir(id)),
      {
        ...excluir(
          () => this.clienteService.excluir(id),
          'Muito cuidado',
          `Deseja realmente excluir o cliente ${cliente.nome}? Esta ação é irreversível`,
        ),
        // Stands after the spread, so it takes the place of any `permitir` that `excluir` might
        // bring.
        permitir: () => this.senhaAdmService.permitir(AcaoSenhaAdm.excluirCliente),
      },
    );
  }

  protected async exportarExcel(): Promise<void> {
    // Reads the list only when it runs, so the sheet holds what the search finds at that moment.
    // With nothing found it gets an empty list.
    const exportar = () =>
      salvarPlanilha('Clientes-Varu.xlsx', { Clientes: tabela(this.clientes.encontrados() ?? [], COLUNAS) });
    // The password check wraps the export, and `executar` wraps only the work itself, so its
    // failure message belongs to the export and not to the check.
    await this.senhaAdmService.comSenhaAdm(AcaoSenhaAdm.exportarClientes, () =>
      this.acaoService.executar(exportar, 'Falha ao exportar'),
    );
  }

  private async fazerPedido(cliente: Usuario): Promise<void> {
    const tipo = await this.msgService.escolher('Como será o pedido?', [
      { texto: 'Retirar', valor: TipoPedido.levar, icone: 'walk-outline' },
      { texto: 'Entregar', valor: TipoPedido.entregar, icone: 'bicycle-outline' },
    ]);
    if (!tipo) return;
    // Looked up after the choice, so that time spent in the dialogue does not leave an old status
    // in use. Without a known `horario` the order is refused, just as when it is closed.
    const { horario } = this.caixaService;
    if (horario && horario.status !== StatusHorario.fechado) {
      await this.navegacao.abrir('EditPedidoPage', { tipo, cliente, levarSimples: false });
    } else this.msgService.exibirAlert('Erro', 'Não é possível fazer pedido com o caixa fechado.');
  }

  private alternarPrazo(cliente: Usuario): EntradaDoMenu {
    // Read once, when the menu is built. Text, icon and written value all follow from it, so the
    // entry does what it says even if the customer changes while the menu is open.
    const permite = temCredito(cliente);
    return {
      texto: permite ? 'Bloquear Venda a Prazo' : 'Liberar Venda a Prazo',
      icone: permite ? 'lock-closed-outline' : 'lock-open-outline',
      gravar: () => this.clienteService.atualizarPrazo(cliente, !permite),
      feito: 'Atualizado com sucesso!',
      tituloDaFalha: 'Alerta',
      textoDaFalha: 'Houve um erro inesperado ao atualizar. Solicite suporte!',
    };
  }

  private alternarFidelidade(cliente: Usuario): EntradaDoMenu {
    // A customer without this field counts as not blocked: he is offered "Desativar Programa de
    // Fidelidade", and choosing it writes true.
    const bloqueada = Boolean(cliente.fidelidadeBloqueada);
    return {
      texto: bloqueada ? 'Ativar Programa de Fidelidade' : 'Desativar Programa de Fidelidade',
      icone: bloqueada ? 'checkmark-outline' : 'close-outline',
      gravar: () => this.clienteService.atualizarProgramaFidelidade(cliente, !bloqueada),
      feito: 'Atualizado com sucesso!',
      tituloDaFalha: 'Alerta',
      textoDaFalha: 'Houve um erro inesperado ao tentar atualizar cliente. Solicite suporte!',
    };
  }
}
