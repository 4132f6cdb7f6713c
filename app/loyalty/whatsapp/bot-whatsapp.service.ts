/*
 * Keeps the bot's subjects in a collection of the business, and the answers of each in a
 * collection below it. Changes to a single document go straight through these collections, while
 * whatever belongs together is written in one transaction. A subject created here takes its
 * referenciaId as its document id, so two devices that add the same one meet at the same path.
 */
import { Injectable } from '@angular/core';
import { orderBy } from 'firebase/firestore';
import type { Observable } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { colecaoDe, type Novo } from '../../core/data/colecao';
import { emTransacao } from '../../core/data/transacao';
import type { AssuntoBot, AssuntoPadrao, RespostaBot } from './assunto-bot';
import { assuntosPadrao } from './assuntos-padrao';

const ASSUNTOS = 'bot_whatsapp';

/** What the business's WhatsApp answers by itself. */
@Injectable({ providedIn: 'root' })
export class BotWhatsappService {
  /**
   * Uses localService during field initialisation, so the constructor's parameter property has to
   * be assigned before the fields are.
   */
  private readonly assuntos = colecaoDe<AssuntoBot>(this.localService, ASSUNTOS);

  readonly getAssuntoBot = this.assuntos.buscarPorId;
  readonly listarBot = () => this.assuntos.listar(orderBy('ordem'));

  constructor(private readonly localService: LocalService) {}

  /** Every business begins with these. */
  prepararBot(): Promise<void> {
    return this.completar(assuntosPadrao);
  }

  /** One subject more, unless the business has it. */
  addBot(assunto: Novo<AssuntoBot>, respostas: string[] = []): Promise<void> {
    // Goes the same way as the defaults, so a referenciaId that is already there is passed over
    // without an error.
    return this.completar([{ ...assunto, respostas }]);
  }

  atualizarStatusAssuntoBot({ id, ativado }: AssuntoBot): Promise<void> {
    // Passes on just these two fields, so the rest of a copy that may be out of date is not sent
    // along.
    return this.assuntos.atualizar({ id, ativado });
  }

  atualizarTempoOciosoAssuntoBot({ id }: AssuntoBot, tempo: string | null): Promise<void> {
    return this.assuntos.atualizar({ id, tempoOcioso: tempo || null });
  }

  getRespostas(assunto: string): Observable<RespostaBot[]> {
    return this.respostas(assunto).listar(orderBy('ordem'));
  }

  novoIdDeResposta(assunto: string): string {
    return this.respostas(assunto).novoId();
  }

  adicionarResposta({ id }: AssuntoBot, resposta: Novo<RespostaBot>): Promise<RespostaBot> {
    return this.respostas(id).cadastrar(resposta);
  }

  editarResposta({ id }: AssuntoBot, resposta: RespostaBot): Promise<void> {
    return this.respostas(id).atualizar(resposta);
  }

  excluirResposta(assunto: string, id: string): Promise<void> {
    return this.respostas(assunto).excluir(id);
  }

  /** Stores the answers given and the idle time, all of it or nothing. */
  async salvarRespostas(assunto: string, respostas: RespostaBot[], tempoOcioso: string | null): Promise<void> {
    await emTransacao(this.localService, async (transacao) => {
      // Answers of the subject that are not in the list are left as they are; nothing is deleted
      // here.
      for (const resposta of respostas) transacao.gravar(respostasDe(assunto), resposta);
      transacao.atualizar<AssuntoBot>(ASSUNTOS, { id: assunto, tempoOcioso });
    });
  }

  /** Stores those of the subjects that the business does not have yet. Two devices may do so at once. */
  private async completar(assuntos: AssuntoPadrao[]): Promise<void> {
    // Compares by field and not by path, which also finds subjects stored under some other id.
    const guardados = await this.assuntos.listarUmaVez();
    const faltam = assuntos.filter(
      ({ referenciaId }) => !guardados.some((guardado) => guardado.referenciaId === referenciaId),
    );
    if (!faltam.length) return;
    await emTransacao(this.localService, async (transacao) => {
      // Another device may have stored some since the list was read, so each path is read again.
      // All reads come before the first write, as Firestore demands of a transaction.
      const outros = await Promise.all(faltam.map(({ referenciaId }) => transacao.ler(ASSUNTOS, referenciaId)));
      // The answers are split off because they become documents of their own. The index ties each
      // subject to its read above, so both lists must keep the same order.
      for (const { respostas, ...assunto } of faltam.filter((_, i) => !outros[i])) {
        const id = assunto.referenciaId;
        transacao.gravar(ASSUNTOS, { ...assunto, id });
        respostas.forEach((mensagem, i) => {
          // Id and place come from the position in the list: 'a', '', 'b' gives the answers 1 and
          // 3.
          if (mensagem) transacao.gravar(respostasDe(id), { id: String(i + 1), mensagem, ordem: i + 1 });
        });
      }
    });
  }

  private respostas(assunto: string) {
    return colecaoDe<RespostaBot>(this.localService, respostasDe(assunto));
  }
}

function respostasDe(assunto: string): string {
  return `${ASSUNTOS}/${assunto}/respostas`;
}
