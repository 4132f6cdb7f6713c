import { ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { CabecalhoTela } from '../screens/cabecalho-tela';
import { BotaoSalvar } from './botao-salvar';
import { Campo } from './campo';
import { Mascara } from './mascara';

/** What the template of an editor is made of; other kinds of fields come beside it. */
export const PARTES_DO_EDITOR = [
  BotaoSalvar,
  CabecalhoTela,
  Campo,
  IonContent,
  IonInput,
  Mascara,
  ReactiveFormsModule,
] as const;
