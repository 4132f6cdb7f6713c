import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TabelaNaTela } from '../../core/export/tabela-na-tela';
import { EscolhaPeriodo } from '../../core/forms/escolha-periodo';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';

/** What the template of the lists of expenses and revenues is made of. */
export const PARTES_DAS_CONTAS = [EscolhaPeriodo, IonButton, IonIcon, PARTES_DA_LISTA, TabelaNaTela] as const;
