import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { midia } from '../device/midia';
import { Icone } from '../look/icone';
import { MenuService } from './menu.service';
import { NavegacaoService } from './navegacao.service';

/**
 * The top of a screen: the way out, the title, and at the right the buttons that the screen puts inside. On a phone the
 * main one, `<botao-salvar>`, stands large at the bottom, where the thumb is.
 */
@Component({
  selector: 'cabecalho-tela',
  imports: [Icone, IonButtons, IonHeader, IonTitle, IonToolbar, NgTemplateOutlet],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          @switch (saida()) {
            @case ('menu') {
              @if (menu.habilitado()) {
                <button
                  type="button"
                  class="menu"
                  [class.novidade]="menu.novidade()"
                  [attr.aria-label]="menu.novidade() ? 'Abrir menu, há mensagem não lida' : 'Abrir menu'"
                  (click)="menu.abrir()"
                >
                  <icone-leve nome="menu" />
                </button>
              }
              <ng-content select="[ao-lado-do-menu]" />
            }
            @case ('voltar') {
              <button type="button" aria-label="Voltar" (click)="voltar()">
                <icone-leve nome="voltar" />
              </button>
            }
            @case ('fechar') {
              <button type="button" aria-label="Fechar" (click)="fechar()">
                <icone-leve nome="fechar" />
              </button>
            }
          }
        </ion-buttons>
        <ion-title>
          <span class="titulo">{{ titulo() }}</span>
        </ion-title>
        <ion-buttons slot="end">
          <ng-content />
          @if (!celular()) {
            <ng-container [ngTemplateOutlet]="principal" />
          }
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    @if (celular()) {
      <footer><ng-container [ngTemplateOutlet]="principal" /></footer>
    }
    <ng-template #principal><ng-content select="botao-salvar" /></ng-template>
  `,
  styles: `
    :host {
      display: contents;
    }

    /* Below the content, though it stands before it. */
    footer {
      order: 2;
      padding: 10px 16px calc(10px + env(safe-area-inset-bottom));
      border-top: 1px solid var(--linha);
      background: var(--fundo);
    }

    /* Under what the screen itself has there, such as the total. */
    :host(:has(~ ion-footer)) footer {
      padding-top: 0;
      border-top: 0;
    }

    footer:not(:has(botao-salvar)) {
      display: none;
    }

    /* On a phone a long one takes two lines, since its end often says what the screen is about. */
    .titulo {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
      line-height: 1.2;
      white-space: normal;
    }

    button {
      display: grid;
      place-items: center;
      width: 48px;
      height: 48px;
      border-radius: 50%;
      font-size: 1.5rem;
      color: inherit;
      background: none;
      cursor: pointer;
    }

    .novidade {
      position: relative;
    }

    .novidade::after {
      content: '';
      position: absolute;
      top: 9px;
      right: 9px;
      width: 10px;
      height: 10px;
      border: 2px solid var(--fundo);
      border-radius: 50%;
      background: var(--custom-primary-surface);
    }

    @media (hover: hover) {
      button:hover {
        background: var(--superficie-2);
      }
    }

    /* Here the menu stands beside the screens. */
    @media (min-width: 992px) {
      .menu {
        display: none;
      }
    }
  `,
})
export class CabecalhoTela {
  readonly titulo = input<string>();

  protected readonly navegacao = inject(NavegacaoService);
  private readonly sair = this.navegacao.saidaDaTela();
  protected readonly menu = inject(MenuService);
  protected readonly celular = midia('(max-width: 767px)');

  /**
   * Opens the side menu, goes back one screen, or closes the modal screen without a result. Screens that can be
   * opened in several ways leave it to the way they were opened.
   */
  readonly saida = input<'menu' | 'voltar' | 'fechar'>(this.navegacao.saida);

  /** What the close button does instead, in a modal screen that hands something back or asks first. */
  readonly aoFechar = input<() => Promise<void>>();

  /** What the back button does instead, on a screen that has several steps. */
  readonly aoVoltar = input<() => void>();

  protected voltar(): void {
    const aoVoltar = this.aoVoltar();
    if (aoVoltar) aoVoltar();
    else void this.navegacao.voltar();
  }

  protected fechar(): Promise<void> {
    return this.aoFechar()?.() ?? this.sair();
  }
}
