import { PermissaoMenu } from '../../../app/accounts/usuario';
import type { CaixaFinanceiro } from '../../../app/finance/caixa-financeiro';
import type { Despesa } from '../../../app/finance/despesa';
import { tirouDoCaixa, type Lancamento } from '../../../app/finance/lancamento';
import { AcaoSenhaAdm } from '../../../app/core/business-document/local';
import { centavos } from '../../../app/core/dinheiro';
import { ehQuantia } from '../../../app/core/quantia';
import { Recusa } from '../../../app/core/recusa';
import type { Autor, Equipe } from '../accounts/equipe';
import { exigirSenhaAdm } from '../accounts/senha-adm';
import type { Business } from '../business';
import type { Documents, Found } from '../frame/documents';
import { emUmaLinha } from '../frame/em-uma-linha';
import { saldos, somar, totalDaForma, TOTAIS, TOTAL_DO_TIPO } from './totais-do-caixa';

/** The cash register: what may be done with it, and what is entered in it. */
export function caixaFinanceiro(business: Business): void {
  const { accounts, documents, duties, equipe } = business;
  duties.keep('caixas_financeiro', [
    'dataHora',
    'dataFechamento',
    'quemFechou',
    'diferenca',
    'depoisDeFechado',
    ...TOTAIS,
  ]);
  duties.keep('caixas_financeiro', ['id', 'usuario', 'saldoInicial', 'observacao'], ({ before }) => !!before);

  duties.refuse<CaixaFinanceiro>('caixas_financeiro', ({ before, after, byClient, hasSiblings, local, uid }) => {
    if (!byClient || !after) return;
    const mudou = before && after.status !== before.status;
    if (mudou && before.status === 'fechado') throw new Recusa('Este caixa já foi fechado.');
    if (mudou && after.status !== 'fechado') throw new Recusa('Um caixa aberto só pode ser fechado.');
    // What comes in while none is open, nobody counts.
    if (mudou) exigirSenhaAdm(business, local, uid!, AcaoSenhaAdm.abrirFecharCaixa);
    if (before) return;
    // It would look like one that somebody has counted.
    if (after.status !== 'aberto') throw new Recusa('Um caixa novo começa aberto.');
    if (!ehQuantia(after.saldoInicial)) throw new Recusa('Informe o saldo inicial do caixa.');
    // Of two that are made in the same moment, nobody could tell which one takes the money.
    if (hasSiblings || caixaAberto(documents, local)) throw new Recusa('O caixa já está aberto.');
  });

  duties.complete<CaixaFinanceiro>('caixas_financeiro', (change) => {
    const { before, after, byClient, local, time, uid } = change;
    if (!before && !after.dataHora) change.set({ dataHora: time });
    // Whoever opens it answers for it, whatever he calls himself.
    if (!before && byClient) {
      const { email = null } = accounts.find('uid', uid!) ?? {};
      change.set({ usuario: { uid, nome: equipe.nome(local, uid), email } });
      // Whoever closes a drawer and opens it again with less would have the rest.
      const anterior = ultimoCaixa(documents, local);
      const diferenca = anterior && centavos(after.saldoInicial) - centavos(anterior.saldoFinalDinheiro);
      if (diferenca) change.set({ diferenca: diferenca / 100 });
    }
    if (before?.status === 'aberto' && after.status === 'fechado') {
      change.set({ dataFechamento: time, quemFechou: equipe.nome(local, uid) || undefined });
    }
    const novos = saldos(after);
    change.set(novos);
    // Whoever has counted it knows another sum.
    if (before?.status === 'fechado') {
      const mudou = centavos(novos.saldoFinalDinheiro) - centavos(before.saldoFinalDinheiro);
      change.set({ depoisDeFechado: (centavos(before.depoisDeFechado) + mudou) / 100 || undefined });
    }
  });

  const lancamentos = 'caixas_financeiro/lancamentos';
  duties.keep(lancamentos, ['dataHora', 'formaPagamento']);
  // What has been counted stays as it is.
  const contado = ['id', 'tipo', 'valor', 'observacao', 'categoria', 'fornecedor'];
  duties.keep(lancamentos, contado, ({ before }) => !!before);

  // What orders bring and give back, the back end enters itself.
  duties.correct<Lancamento>(lancamentos, (change) => {
    const { before, after } = change;
    return before || !after ? undefined : { observacao: assinar(equipe, change, after.observacao) };
  });

  // Whoever pays an expense out of the drawer, and keeps no others, could not take his name off it again.
  duties.correct<Despesa>('despesas', (change) => {
    const { before, after, local, uid } = change;
    if (before || !after || equipe.pode(local, uid, PermissaoMenu.despesas)) return undefined;
    return { descricao: assinar(equipe, change, after.descricao) };
  });

  duties.refuse<Lancamento>(lancamentos, ({ before, after, byClient, local, path, uid }) => {
    if (!byClient || before || !after) return;
    if (!Object.hasOwn(TOTAL_DO_TIPO, after.tipo)) throw new Recusa('Selecione o que deseja lançar.');
    if (!ehQuantia(after.valor)) throw new Recusa('Informe o valor.');
    if (documents.get<CaixaFinanceiro>(caixaDo(path))?.status !== 'aberto') {
      throw new Recusa('Este caixa já foi fechado e não recebe mais lançamentos.');
    }
    exigirSenhaAdm(business, local, uid!, AcaoSenhaAdm.abrirFecharCaixa);
  });

  duties.complete<Lancamento>(lancamentos, (change) => {
    if (!change.before && !change.after.dataHora) change.set({ dataHora: change.time });
  });

  duties.follow<Lancamento>(lancamentos, ({ before, after, path }) => {
    if (before || !after) return;
    const { tipo, valor, formaPagamento } = after;
    // What orders bring later, or give back, changes what they have brought.
    const deFora = formaPagamento ? undefined : TOTAL_DO_TIPO[tipo];
    const sinal = !deFora && tirouDoCaixa(after) ? -1 : 1;
    somar(documents, caixaDo(path), [[deFora ?? totalDaForma(formaPagamento), sinal * centavos(valor)]]);
  });
}

const MAIS_LETRAS = 300;

/**
 * Whoever takes money out of a register answers for it, also when he has an order give it back. No sign in the text turns round
 * the name that follows it, and no gap keeps it out of sight.
 */
export function assinar(equipe: Equipe, { local, uid }: Autor, texto: string | null | undefined): string {
  const dito = emUmaLinha(texto ?? '')
    .replace(/ +/g, ' ')
    .slice(0, MAIS_LETRAS);
  const membro = equipe.membro(local, uid);
  return membro ? `${dito.trimEnd()} (lançado por ${membro.nome})`.trimStart() : dito;
}

/** The register that takes money now. */
export function caixaAberto(documents: Documents, local: string): Found<CaixaFinanceiro> | undefined {
  const caixa = ultimoCaixa(documents, local);
  return caixa?.status === 'aberto' ? caixa : undefined;
}

/** The register that is open, or else the one that was closed last. */
export function ultimoCaixa(documents: Documents, local: string): Found<CaixaFinanceiro> | undefined {
  const ultimo = { orderBy: 'dataHora', descending: true, limit: 1 };
  return documents.find<CaixaFinanceiro>(`locais/${local}/caixas_financeiro`, ultimo)[0];
}

function caixaDo(lancamento: string): string {
  return lancamento.split('/').slice(0, -2).join('/');
}
