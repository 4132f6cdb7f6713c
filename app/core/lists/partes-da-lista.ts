import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { CabecalhoTela } from '../screens/cabecalho-tela';
import { BotaoCadastrar } from './botao-cadastrar';
import { LinhasDaLista } from './linhas-da-lista';

/** What the template of a list screen is made of. */
export const PARTES_DA_LISTA = [BotaoCadastrar, CabecalhoTela, IonContent, IonItem, IonLabel, LinhasDaLista] as const;
