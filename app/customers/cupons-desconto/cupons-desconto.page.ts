/*
 * Lists the coupons live and offers a menu for each of them, through which the staff opens, edits,
 * announces, switches or deletes it. The menu entries write through `DescontoService`, and the
 * list follows the database, so nothing here reloads it. Switching on is the one step with a check
 * before it: the coupon has to pass `recusaDaAtivacao` before the staff is even asked to confirm.
 */
import { Component, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import { checkmarkOutline, closeOutline, notificationsOutline, peopleOutline, searchOutline } from 'ionicons/icons';
import { firstValueFrom } from 'rxjs';
import { listaDe } from '../../core/lists/lista';
import { editar, excluir, MenuDaLinha, type EntradaDoMenu } from '../../core/lists/menu-da-linha';
import { PARTES_DA_LISTA } from '../../core/lists/partes-da-lista';
import { AcaoService } from '../../core/messages/acao.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { diaEm } from '../../core/time/fuso';
import { TimeService } from '../../core/time/time.service';
import { TipoCupom, type Cupom } from '../cupom';
import { DescontoService } from '../desconto.service';
import { usoDoCupom, validadeDoCupom, valorDoCupom } from '../textos-do-cupom';
import { recusaDaAtivacao } from './recusa-da-ativacao';

addIcons({ checkmarkOutline, closeOutline, notificationsOutline, peopleOutline, searchOutline });

/** The discount coupons of the business, the newest first. */
@Component({
  selector: 'page-cupons-desconto',
  imports: [PARTES_DA_LISTA],
  templateUrl: './cupons-desconto.page.html',
  styles: '.inativo :is(h2, p) { color: var(--texto-suave) }',
})
export class CuponsDescontoPage {
  private readonly descontoService = inject(DescontoService);
  private readonly timeService = inject(TimeService);
  private readonly acaoService = inject(AcaoService);
  private readonly menuDaLinha = inject(MenuDaLinha);
  private readonly navegacao = inject(NavegacaoService);

  /**
   * Field initialisers run from top to bottom, so this has to stand below `descontoService`.
   */
  protected readonly cupons = listaDe(this.descontoService.buscarTodos());

  /**
   * The template reaches only members of the class, so the imported constant and text functions
   * are handed on here.
   */
  protected readonly TipoCupom = TipoCupom;
  protected readonly valor = valorDoCupom;
  protected readonly validade = validadeDoCupom;
  protected readonly uso = usoDoCupom;

  protected async abrir(id?: string): Promise<void> {
    await this.navegacao.abrir('EditDescontoPage', { id });
  }

  /**
   * `on` is read when the menu opens and decides two entries: an active coupon can be announced
   * and switched off, an inactive one only switched on.
   */
  protected async abrirOpcoes(cupom: Cupom): Promise<void> {
    const { id, on } = cupom;
    await this.menuDaLinha.abrir(
      { texto: 'Detalhes', icone: 'search-outline', abrir: () => this.navegacao.abrir('DetailCupomPage', { id }) },
      {
        texto: 'Uso do Cupom',
        icone: 'people-outline',
        abrir: () => this.navegacao.abrir('DetailUtilizacaoCupomPage', { id }),
      },
      editar(() => this.abrir(id)),
      ...(on ? [this.notificar(cupom)] : []),
      {
        texto: on ? 'Desativar Cupom' : 'Ativar Cupom',
        icone: on ? 'close-outline' : 'checkmark-outline',
        abrir: () => this.alterarStatus(cupom),
      },
      excluir(
        () => this.descontoService.excluir(id),
        'Muito cuidado',
        'Deseja realmente excluir este cupom de desconto? Esta ação é irreversível',
      ),
    );
  }

  private notificar({ id, tipo, codigo }: Cupom): EntradaDoMenu {
    return {
      texto: 'Notificar clientes',
      icone: 'notifications-outline',
      pergunta: {
        titulo: 'Aviso - Notificação',
        subtitulo: tipo === TipoCupom.auto ? 'Cupom Automático' : `Cupom código ${codigo}`,
        texto: 'Deseja notificar os clientes sobre este cupom? A notificação será enviada neste momento.',
      },
      // This only sets `notificarDenovo` on the coupon; telling the customers is left to the back
      // end.
      gravar: () => this.descontoService.notificarClientes(id),
      feito: 'Notificação enviada com sucesso!',
      tituloDaFalha: 'Falha ao notificar',
    };
  }

  private async alterarStatus(cupom: Cupom): Promise<void> {
    const { id, on } = cupom;
    // Switching off needs no check. A refused coupon ends here, before the question is asked and
    // before anything is written.
    if (!on && !(await this.podeAtivar(cupom))) return;
    const texto = on ? 'desativar' : 'ativar';
    await this.menuDaLinha.gravar({
      texto,
      pergunta: { titulo: 'Atenção!', texto: `Deseja ${texto} este cupom?` },
      // Writes `on` alone, so the terms and the count of uses stay as they are stored.
      gravar: () => this.descontoService.alterarStatus(id, !on),
      feito: 'Alteração feita com sucesso!',
      tituloDaFalha: 'Falha ao alterar',
    });
  }

  /**
   * The checks run inside `executar`, so a failed read of the time or of the database stops the
   * activation just as a refusal does. Its boolean is what `alterarStatus` goes by.
   */
  private podeAtivar(cupom: Cupom): Promise<boolean> {
    return this.acaoService.executar(async () => {
      // `recusaDaAtivacao` compares days as "YYYY-MM-DD" text, so the moment is turned into a day
      // first.
      const hoje = diaEm(await this.timeService.getDate());
      // Only an automatic coupon can clash with the active automatic one. For a coupon with a code
      // this stays null, and the lookup is spared. `buscarAutomatico` gives null where there is
      // none, so `firstValueFrom` still gets a value.
      const automatico =
        cupom.tipo === TipoCupom.auto ? await firstValueFrom(this.descontoService.buscarAutomatico()) : null;
      const recusa = recusaDaAtivacao(cupom, hoje, automatico);
      // Thrown, not returned, because `executar` learns of a refusal only through the failure of
      // its callback. With `limiteUso` 5 and `qntUtilizado` 5, for example, the limit is reached
      // and the coupon stays off.
      if (recusa) throw recusa;
    }, 'Não foi possível ativar');
  }
}
