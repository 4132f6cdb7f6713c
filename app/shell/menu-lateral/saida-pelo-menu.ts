import { Injectable } from '@angular/core';
import { MenuService } from '../../core/screens/menu.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';

/** On a wide window the side menu stands beside every screen, also one that something was typed into. */
@Injectable({ providedIn: 'root' })
export class SaidaPeloMenu {
  constructor(
    private readonly menu: MenuService,
    private readonly navegacao: NavegacaoService,
  ) {}

  /** Goes to another screen in place of the open one, unless that one keeps the person. */
  async ir(abrir: () => Promise<unknown>): Promise<void> {
    this.menu.fechar();
    if (await this.navegacao.podeSair()) await abrir();
  }
}
