import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { SelectCustomEvent, ToggleCustomEvent } from '@ionic/angular';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { EMPTY } from 'rxjs';
import { TipoUsuario } from '../../../../accounts/usuario';
import { insistir } from '../../../../core/data/insistir';
import { NetworkService } from '../../../../core/device/network.service';
import { AcaoService } from '../../../../core/messages/acao.service';
import { MsgService } from '../../../../core/messages/msg.service';
import { ErrorHandlerService } from '../../../../core/reporting/error-handler.service';
import type { Entregador } from '../../../deliverers/entregador';
import { EntregadorService } from '../../../deliverers/entregador.service';
import { entregadoresDoPedido } from '../../../deliverers/entregadores-do-pedido';
import { encerrado } from '../../../movimentos';
import { StatusPedido, TipoPedido } from '../../../record/pedido';
import { PedidoService } from '../../../pedido.service';
import { PedidoAberto } from '../pedido-aberto';

/** Who takes the order out: chosen at the counter, and told by the deliverer himself when it has arrived. */
@Component({
  selector: 'entregador-do-pedido',
  imports: [IonSelect, IonSelectOption, IonToggle],
  templateUrl: './entregador-do-pedido.html',
  styleUrl: './entregador-do-pedido.scss',
})
export class EntregadorDoPedido {
  private readonly aberto = inject(PedidoAberto);
  private readonly pedidoService = inject(PedidoService);
  private readonly msgService = inject(MsgService);
  private readonly networkService = inject(NetworkService);
  private readonly acaoService = inject(AcaoService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  protected readonly pedido = computed(() => this.aberto.pedido()!);
  private readonly todos = toSignal(this.aberto.atende() ? inject(EntregadorService).listar().pipe(insistir()) : EMPTY);
  protected readonly entregadores = computed(() => entregadoresDoPedido(this.todos(), this.pedido().entregador));

  protected readonly ehEntregador = computed(() => this.aberto.usuario()?.tipo === TipoUsuario.entregador);
  private readonly atende = computed(() => this.aberto.atende() && this.pedido().tipo === TipoPedido.entregar);
  protected readonly escolhe = computed(() => {
    const emAberto = !encerrado(this.pedido()) && this.pedido().status !== StatusPedido.emCadastro;
    return this.atende() && emAberto && this.entregadores().length > 0;
  });
  protected readonly exibeNome = computed(() => {
    const finalizado = this.pedido().status === StatusPedido.finalizado;
    return this.atende() && encerrado(this.pedido()) && (!finalizado || Boolean(this.pedido().entregador));
  });

  protected compareEntregador(a: Entregador | null, b: Entregador | null): boolean {
    return Boolean(a && b) && a!.id === b!.id;
  }

  protected rotulo({ codigo, nome }: Entregador): string {
    return codigo ? `${codigo} - ${nome}` : nome;
  }

  protected async escolherEntregador({ target, detail }: SelectCustomEvent<Entregador | null>): Promise<void> {
    try {
      if (this.networkService.exigirConexao()) {
        await this.pedidoService.associarEntregador({ ...this.pedido(), entregador: detail.value });
        return;
      }
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
    target.value = this.pedido().entregador ?? null;
  }

  /** Only the one who carries the order can say so. Otherwise the switch goes back. */
  protected async salvarEntregue({ target: chave }: ToggleCustomEvent): Promise<void> {
    const entregou = chave.checked;
    const pedido = this.pedido();
    const eu = this.aberto.usuario()?.entregador?.id;
    if (!eu || eu !== pedido.entregador?.id) {
      this.msgService.exibirToast('Permissão negada!');
    } else if (this.networkService.exigirConexao()) {
      try {
        await this.pedidoService.atualizar({ ...pedido, entregou }, pedido);
        this.msgService.exibirToast('Atualizado!');
        return;
      } catch (erro) {
        this.acaoService.contarFalha(erro, { aviso: 'Falha ao atualizar. Tente novamente.' });
      }
    }
    chave.checked = !entregou;
  }
}
