/*
 * Shows the revenues of a period by handing `ReceitaService` and a set of titles, columns and page
 * names to `Contas`, whose template and styles it borrows from `../contas`. The class itself only
 * supplies this configuration and reports once, on construction, that the list was opened.
 */
import { Component, inject } from '@angular/core';
import { AuthService } from '../../accounts/auth.service';
import { AnalyticsService } from '../../analytics/analytics.service';
import { EventoAnalytics } from '../../analytics/eventos-analytics';
import { Contas } from '../contas/contas';
import { PARTES_DAS_CONTAS } from '../contas/partes-das-contas';
import { ReceitaService } from '../receita.service';

/** What comes in during a period, otherwise than by orders. */
@Component({
  selector: 'page-receitas',
  imports: [PARTES_DAS_CONTAS],
  templateUrl: '../contas/contas.html',
  styleUrl: '../contas/contas.scss',
})
export class ReceitasPage {
  protected readonly contas = new Contas(inject(ReceitaService), {
    titulo: 'Receitas',
    nome: 'receita',
    nenhuma: 'Nenhuma receita!',
    colunas: [{ titulo: 'Forma de Pagamento', valor: ({ formaPagamento }) => formaPagamento }],
    // The search looks at the description alone.
    procurar: ({ descricao }) => [descricao],
    edicao: 'EditReceitaPage',
    pagamento: 'PagarReceitaPage',
  });

  constructor() {
    const { usuario } = inject(AuthService);
    // Without a signed-in user at this moment the event still goes out, with `uid` null instead of
    // undefined.
    inject(AnalyticsService).enviarEvento(EventoAnalytics.listarReceitas, { uid: usuario?.uid ?? null });
  }
}
