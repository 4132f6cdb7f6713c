/*
 * Edits how orders are taken and what customers see of them. The form is filled and stored through
 * Ajustes, as part of config of the business. Automatic confirmation takes another path: it is
 * read from this device when the section is created and written back only after the shared
 * settings were saved.
 */
import { Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { printOutline } from 'ionicons/icons';
import { LocalService } from '../../core/business-document/local.service';
import { Campo } from '../../core/forms/campo';
import { criarChave } from '../../core/forms/chave';
import { Mascara } from '../../core/forms/mascara';
import { valoresDe } from '../../core/forms/valores-do-form';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { confirmaNesteAparelho, definirConfirmacaoNesteAparelho } from '../../orders/confirma-neste-aparelho';
import { Ajustes, exibirConfig } from '../ajustes';
import { soRevende } from '../so-revende';
import { criarFormulario } from './formulario';

addIcons({ printOutline });

/** How long customers are told to wait. */
const PRAZOS = [
  { exibe: 'exibeTempoEntrega', minimo: 'minEntrega', maximo: 'maxEntrega', nome: 'entrega', para: 'de entrega' },
  { exibe: 'exibeTempoRetirar', minimo: 'minRetirar', maximo: 'maxRetirar', nome: 'retirar', para: 'para retirar' },
] as const;

/** How the business takes orders and shows them. */
@Component({
  selector: 'secao-pedidos',
  imports: [Campo, IonButton, IonIcon, IonInput, IonTextarea, IonToggle, Mascara, ReactiveFormsModule],
  templateUrl: './secao-pedidos.html',
  styleUrl: './secao-pedidos.scss',
})
export class SecaoPedidos {
  /**
   * Read once on creation. The same id serves for reading the choice kept on this device and for
   * writing it, so both concern the same business.
   */
  private readonly localId = inject(LocalService).id;
  protected readonly navegacao = inject(NavegacaoService);

  protected readonly form = criarFormulario();
  /** Kept on this device, for the one that stands beside the printer. */
  protected readonly confirmarPedidosAuto = criarChave(confirmaNesteAparelho(this.localId));
  /**
   * confirmarPedidosAuto is not a control of this form, so Ajustes neither fills it nor stores it.
   */
  private readonly ajustes = new Ajustes(this.form, exibirConfig);

  protected readonly valores = valoresDe(this.form);
  /** Shops that only sell what they have bought have no tables; nor has one that has not said what it is. */
  protected readonly serveNoLocal = computed(() => {
    // Undefined while the business is still loading, which gives false below just as a missing
    // choice does.
    const segmento = this.ajustes.local()?.config?.segmento;
    return Boolean(segmento) && !soRevende(segmento);
  });

  /**
   * Printing counts as on unless the stored setting says otherwise: a missing printer entry gives
   * true, an explicit false stays false.
   */
  protected readonly imprime = computed(() => this.ajustes.local()?.impressora?.on ?? true);

  /**
   * Each row names three controls of the form, so renaming one in criarFormulario means renaming
   * it there too.
   */
  protected readonly prazos = PRAZOS;
  /**
   * Both ends report their rule as min: a shortest time below 1, or a longest that is not above
   * the shortest, as with 30 and 30. One message therefore has to suit both.
   */
  protected readonly errosDoPrazo = { required: 'Obrigatório', min: 'Valor inválido' };

  /**
   * The order keeps the two stores in step: if the shared save does not succeed, the choice on
   * this device is not written either.
   */
  async salvar(): Promise<void> {
    const salvou = await this.ajustes.salvar((config) => ({ config }));
    if (salvou) definirConfirmacaoNesteAparelho(this.localId, this.confirmarPedidosAuto.value);
  }
}
