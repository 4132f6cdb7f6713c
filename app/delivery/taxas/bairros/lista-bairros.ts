import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { SearchbarCustomEvent } from '@ionic/angular';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { createOutline, trashOutline } from 'ionicons/icons';
import { map } from 'rxjs';
import { dinheiro, numero } from '../../../core/dinheiro';
import { MaisLinhas } from '../../../core/lists/mais-linhas';
import { Paginas } from '../../../core/lists/paginas';
import { AcaoService } from '../../../core/messages/acao.service';
import { avisarFalha } from '../../../core/messages/avisar-falha';
import { MsgService } from '../../../core/messages/msg.service';
import { NavegacaoService } from '../../../core/screens/navegacao.service';
import { porBairro } from '../../por-bairro';
import type { TaxaEntrega } from '../../taxa-entrega';
import { TaxaService } from '../../taxa.service';

addIcons({ createOutline, trashOutline });

/** The fee of each neighbourhood. */
@Component({
  selector: 'lista-bairros',
  imports: [IonItem, IonLabel, IonList, IonSearchbar, MaisLinhas],
  templateUrl: './lista-bairros.html',
  styles: 'ion-searchbar { max-width: 752px; margin: 0 auto; padding-inline: 16px }',
})
export class ListaBairros {
  private readonly taxaService = inject(TaxaService);
  private readonly msgService = inject(MsgService);
  private readonly acaoService = inject(AcaoService);
  private readonly navegacao = inject(NavegacaoService);

  private readonly busca = signal('');
  private readonly taxas = toSignal(this.taxaService.buscarTodos().pipe(map(porBairro), avisarFalha()));
  private readonly encontradas = computed(() =>
    this.taxas()?.filter(({ bairro }) => bairro?.toLowerCase().includes(this.busca().toLowerCase())),
  );
  protected readonly paginas = new Paginas(this.encontradas);

  protected pesquisar({ detail }: SearchbarCustomEvent): void {
    this.busca.set(detail.value ?? '');
  }

  protected preco({ valor }: TaxaEntrega): string {
    return numero(valor) > 0 ? `Valor: ${dinheiro(valor)}` : 'Entrega grátis';
  }

  protected async abrirOpcoes({ id }: TaxaEntrega): Promise<void> {
    const acao = await this.msgService.escolher('O que deseja fazer?', [
      { texto: 'Editar', valor: 'editar', icone: 'create-outline' },
      { texto: 'Excluir', valor: 'excluir', icone: 'trash-outline', destrutiva: true },
    ]);
    if (acao === 'editar') await this.navegacao.abrir('EditTaxasEntregaPage', { id });
    if (acao === 'excluir') await this.excluir(id!);
  }

  private async excluir(id: string): Promise<void> {
    if (!(await this.msgService.perguntar('Aviso', 'Deseja excluir a taxa?'))) return;
    await this.acaoService.executar(async () => {
      await this.taxaService.excluir(id);
      this.msgService.exibirToast('Excluído com sucesso.');
    }, 'Falha ao excluir');
  }
}
