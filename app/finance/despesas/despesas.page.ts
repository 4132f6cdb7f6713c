import { Component, inject } from '@angular/core';
import { Contas } from '../contas/contas';
import { PARTES_DAS_CONTAS } from '../contas/partes-das-contas';
import { DespesaService } from '../despesa.service';

/** What the business has to pay in a period. */
@Component({
  selector: 'page-despesas',
  imports: [PARTES_DAS_CONTAS],
  templateUrl: '../contas/contas.html',
  styleUrl: '../contas/contas.scss',
})
export class DespesasPage {
  protected readonly contas = new Contas(inject(DespesaService), {
    titulo: 'Despesas',
    nome: 'despesa',
    nenhuma: 'Nenhuma despesa!',
    colunas: [
      { titulo: 'Fornecedor', valor: ({ fornecedor }) => fornecedor?.nome },
      { titulo: 'Categoria', valor: ({ categoria }) => categoria?.descricao },
    ],
    procurar: ({ descricao, fornecedor, categoria }) => [
      descricao,
      fornecedor?.nome,
      fornecedor?.documento,
      categoria?.descricao,
    ],
    edicao: 'EditDespesaPage',
    pagamento: 'PagarDespesaPage',
  });
}
