/*
 * Derives the cover picture, rating and address of the header from `local`, and opens the reviews
 * as a modal. Each derived value is undefined when it is not to be shown.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Local } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { Logo } from '../../core/look/logo';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { ContatosDaCapa } from './contatos-da-capa';
import { enderecoDivulgado } from '../../core/business-document/endereco-divulgado';
import { FuncionamentoAgora } from './funcionamento-agora';
import { notaMedia } from '../../history/nota-media';

/** The business introduces itself at the top of its menu. */
@Component({
  selector: 'capa-do-negocio',
  imports: [ContatosDaCapa, FuncionamentoAgora, Logo],
  templateUrl: './capa-do-negocio.html',
  styleUrl: './capa-do-negocio.scss',
})
export class CapaDoNegocio {
  readonly local = input.required<Local>();

  private readonly localService = inject(LocalService);
  private readonly navegacao = inject(NavegacaoService);

  protected readonly foto = computed(() => {
    const local = this.local();
    // Showing the logo on the cover rules out a photo. Otherwise the configured picture wins, and
    // an empty one falls back to that of the service.
    return local.config?.exibeLogoCapa ? undefined : local.config?.imagemCapa || this.localService.imagemCapa(local);
  });
  protected readonly nota = computed(() => {
    const { config, mediaAvaliacoes = 0 } = this.local();
    // Needs both the setting and an average above zero; a missing average counts as zero, so a
    // business without ratings shows none.
    return config?.exibeAvaliacoesClientes && mediaAvaliacoes > 0 ? notaMedia(mediaAvaliacoes) : undefined;
  });
  protected readonly endereco = computed(() => enderecoDivulgado(this.local()));

  protected abrirAvaliacoes(): void {
    void this.navegacao.abrirModal('ExibeAvaliacoesPage');
  }
}
