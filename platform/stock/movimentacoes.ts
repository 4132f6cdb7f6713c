/*
 * Books what the staff says came in, went out or was counted, and serves the history of movements
 * with filters, order and pages. Both booking routes read the body and check the permission in
 * lerCorpo, then do their work inside umaVez. Ordinary movements go through registrar, which
 * guards against taking more than is there, and counts go through contar, which works out the
 * difference. The two meet in registrarNoDia, which checks the date, signs the note and hands over
 * to movimentos.registrar. Comparisons are made in whole thousandths throughout.
 */
import { PermissaoMenu } from '../../app/accounts/usuario';
import { ehQuantia } from '../../app/core/quantia';
import type { Insumo } from '../../app/stock/insumo';
import {
  MotivoCorrecao,
  motivosDe,
  OperacaoMovimentacao,
  TipoMovimentacao,
  tiposDe,
} from '../../app/stock/movimentacao';
import type { Autor } from '../business/accounts/equipe';
import type { Business } from '../business/business';
import { assinar } from '../business/finance/caixa-financeiro';
import { readBody, Refusal, type Api, type ApiContext } from '../business/frame/api';
import type { Data } from '../business/frame/plain-values';
import { exigirUma } from './acesso';
import { lerConfiguracao } from './configuracao-guardada';
import { emMilesimos } from './milesimos';
import { lerLinhas } from './ler-linhas';
import { lerMomento } from './momento';
import { ehOrdem, type Movimento } from './movimentos-guardados';
import { lerNotaFiscal, receberDaNota } from './notas-de-compra';
import { umaVez } from './uma-vez';

const POR_PAGINA = 10;
const MAXIMO_POR_PAGINA = 1000;
const UM_MINUTO = 60_000;
/**
 * Shown when a key comes again with a different body, or when an item of the invoice has come in
 * before.
 */
const REGISTRADA = 'A movimentação já foi registrada. Confira o histórico do insumo.';

/** What comes into the stock and leaves it by the hand of the staff, and the history of everything that did. */
export function movimentacoes(api: Api, { clock, documents, equipe, insumos, memory, movimentos }: Business): void {
  api.get('/historico-insumos', (c) => {
    const { localId = '', pagina, porPagina, dataInicial, dataFinal, nomeInsumo, ...outros } = c.req.query();
    exigirUma(equipe, c, localId, [PermissaoMenu.insumos, PermissaoMenu.historicoInsumos]);
    const { insumoId, categoriaId, operacao, tipo, motivoCorrecao } = outros;
    const filtros = {
      insumoId,
      categoriaId,
      operacao,
      tipo,
      motivoCorrecao,
      nomeInsumo,
      desde: dataInicial && lerMomento(documents, localId, dataInicial).getTime(),
      // The minute that was asked for counts whole.
      antesDe: dataFinal && lerMomento(documents, localId, dataFinal).getTime() + UM_MINUTO,
    };
    // A parameter and its value are joined into one text, so ordernarQuantidade=asc becomes
    // 'ordernarQuantidade asc'. Only texts that ehOrdem knows are used, as the order picks a piece
    // of SQL. Anything else falls back to the newest first.
    const ordem =
      Object.entries(outros)
        .map((campo) => campo.join(' '))
        .find(ehOrdem) ?? 'recentes';
    // Whatever is not a number, or is 0, takes the default: page 1, with 10 lines. Otherwise -3
    // lines become 1 and 5000 become 1000.
    const paginas = {
      pagina: Math.max(Math.trunc(Number(pagina)) || 1, 1),
      porPagina: Math.min(Math.max(Math.trunc(Number(porPagina)) || POR_PAGINA, 1), MAXIMO_POR_PAGINA),
    };
    return c.json(movimentos.listar(localId, filtros, ordem, paginas));
  });

  api.post('/historico-insumos', async (c) => {
    const corpo = await lerCorpo(c);
    const { localId: local, insumoId, quantidade } = corpo;
    const autor = { local, uid: c.get('uid') };
    umaVez({ documents, memory }, c, corpo, REGISTRADA, () =>
      registrar(autor, insumoId, { ...lerMovimentacao(local, corpo), ...lerLinha(corpo, quantidade) }),
    );
    return c.json({ msg: 'Movimentação registrada.' });
  });

  /** All or none. Without an operation the stock items were counted. */
  api.post('/historico-insumos/lote', async (c) => {
    const corpo = await lerCorpo(c);
    const { localId: local } = corpo;
    const autor = { local, uid: c.get('uid') };
    const alteracoes = lerLinhas(corpo['alteracoes']);
    umaVez({ documents, memory }, c, corpo, REGISTRADA, () => {
      if (!corpo['operacao']) {
        // A count has one date for all lines, but each line brings its own final quantity and
        // note.
        const data = lerMomento(documents, local, corpo['data']);
        for (const linha of alteracoes) contar(autor, linha, data);
        return;
      }
      // Date, operation, type, reason and invoice address are read once and shared. Quantity,
      // price and note come from each line.
      const movimentacao = lerMovimentacao(local, corpo);
      // The invoice items are marked before any line is booked. If a line is refused later, the
      // marks go with the rest of the batch, and the items can still come in.
      receberDaNota({ insumos, memory }, local, corpo['notaFiscal']);
      for (const linha of alteracoes) {
        registrar(autor, linha['insumoId'], { ...movimentacao, ...lerLinha(linha, linha['quantidade']) });
      }
    });
    return c.json({ msg: 'Alterações registradas.' });
  });

  async function lerCorpo(c: ApiContext): Promise<Data & { localId: string }> {
    const corpo: Data & { localId: string } = await readBody(c, { localId: 'id' });
    exigirUma(equipe, c, corpo.localId, [PermissaoMenu.insumos]);
    return corpo;
  }

  function lerMovimentacao(local: string, { data, operacao, tipo, motivoCorrecao, urlNotaFiscal }: Data) {
    const deOperacao = Object.values(OperacaoMovimentacao).find((valor) => valor === operacao);
    // Each choice narrows the next: the operation decides which types exist, and together with a
    // correction it decides the reasons.
    const deTipo = deOperacao && tiposDe(deOperacao).find((valor) => valor === tipo);
    if (!deOperacao || !deTipo) throw new Refusal(400, 'Escolha a operação e o tipo.');
    // This has three outcomes: false when it is no correction and needs no reason, undefined when
    // a correction lacks a fitting one, or the reason itself. Only undefined is refused, and false
    // is stored as null.
    const motivo =
      deTipo === TipoMovimentacao.CORRECAO && motivosDe(deOperacao).find((valor) => valor === motivoCorrecao);
    if (motivo === undefined) throw new Refusal(400, 'Escolha o motivo da correção.');
    return {
      data: lerMomento(documents, local, data),
      operacao: deOperacao,
      tipo: deTipo,
      motivoCorrecao: motivo || null,
      urlNotaFiscal: lerNotaFiscal(local, urlNotaFiscal),
    };
  }

  function registrar(autor: Autor, insumoId: unknown, movimento: Movimento): void {
    const { local } = autor;
    // The item is looked up anew for every line, so a second line for the same item starts from
    // the quantity that the first one left.
    const insumo = buscarInsumo(local, insumoId);
    const configuracao = lerConfiguracao(memory, local);
    // Without a stored configuration, or with one that accepts negative stock, an exit may exceed
    // what is on hand.
    const limitada =
      movimento.operacao === OperacaoMovimentacao.SAIDA && configuracao && !configuracao.aceitarEstoqueNegativo;
    if (limitada && emMilesimos(movimento.quantidade) > emMilesimos(insumo.quantidade)) {
      throw new Refusal(409, `A quantidade da saída de "${insumo.nome}" não pode ser maior que o estoque atual.`);
    }
    registrarNoDia(autor, insumo, movimento);
  }

  /** What is said to have left long before it came is missing today, and in no report that anybody reads. */
  function registrarNoDia(autor: Autor, insumo: Insumo, movimento: Movimento): void {
    const { local } = autor;
    const quantidade = emMilesimos(movimento.quantidade);
    // The date is checked only if today's stock covers the exit. With 5 on hand that all came on
    // 10 March, an exit of 2 dated 1 March is refused, as the balance was 0 then. An exit beyond
    // today's stock gets here only where going negative is allowed.
    const saiu = movimento.operacao === OperacaoMovimentacao.SAIDA && quantidade <= emMilesimos(insumo.quantidade);
    if (saiu && quantidade > movimentos.somas.saldo(local, insumo.id, movimento.data)) {
      throw new Refusal(409, `Nesse dia não havia tanto de "${insumo.nome}" no estoque. Confira a data.`);
    }
    const observacao = assinar(equipe, autor, movimento.observacao);
    movimentos.registrar(local, insumo, { ...movimento, observacao }, clock.now());
  }

  function contar(autor: Autor, { insumoId, quantidadeFinal, observacao }: Data, data: Date): void {
    const insumo = buscarInsumo(autor.local, insumoId);
    if (!ehQuantia(quantidadeFinal)) throw new Refusal(400, 'Digite a quantidade.');
    // Subtracting thousandths keeps the difference exact: 2.5 counted against 2.3 on hand gives
    // 200 / 1000 = 0.2, where 2.5 - 2.3 would give slightly more. The sign then decides between
    // entry and exit, and the amount is booked without it.
    const diferenca = (emMilesimos(quantidadeFinal) - emMilesimos(insumo.quantidade)) / 1000;
    // A count that matches what is on hand leaves no line in the history.
    if (!diferenca) return;
    const contagem = {
      data,
      operacao: diferenca > 0 ? OperacaoMovimentacao.ENTRADA : OperacaoMovimentacao.SAIDA,
      tipo: TipoMovimentacao.CORRECAO,
      motivoCorrecao: MotivoCorrecao.CONTAGEM_ESTOQUE,
      quantidade: Math.abs(diferenca),
      observacao: lerTexto(observacao),
    };
    registrarNoDia(autor, insumo, contagem);
  }

  function buscarInsumo(local: string, id: unknown) {
    // The id comes unchecked from the request, so anything but text is treated like an item that
    // does not exist.
    const insumo = typeof id === 'string' && insumos.buscar(local, id);
    if (!insumo) throw new Refusal(404, 'Este insumo foi removido.');
    return insumo;
  }
}

function lerLinha({ precoCusto, observacao }: Data, quantidade: unknown) {
  // An amount that rounds to nothing is refused too: 0.0004 becomes 0 thousandths, and the
  // movement would change nothing.
  if (!ehQuantia(quantidade) || !emMilesimos(quantidade)) throw new Refusal(400, 'Digite a quantidade.');
  if (precoCusto && !ehQuantia(precoCusto)) throw new Refusal(400, 'Digite o preço de custo.');
  // A price of 0 is kept as null, like one that was not given.
  return { quantidade, precoCusto: (precoCusto as number | null) || null, observacao: lerTexto(observacao) };
}

function lerTexto(texto: unknown): string | null {
  return typeof texto === 'string' && texto ? texto : null;
}
