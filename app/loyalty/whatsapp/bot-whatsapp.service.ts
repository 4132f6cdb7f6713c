import { Injectable } from '@angular/core';
import { orderBy } from 'firebase/firestore';
import type { Observable } from 'rxjs';
import { LocalService } from '../../core/business-document/local.service';
import { colecaoDe } from '../../core/data/colecao';
import { emTransacao } from '../../core/data/transacao';
import type { AssuntoBot, RespostaBot } from './assunto-bot';
import { assuntosPadrao } from './assuntos-padrao';

const ASSUNTOS = 'bot_whatsapp';

/** What the business's WhatsApp answers by itself. */
@Injectable({ providedIn: 'root' })
export class BotWhatsappService {
  private readonly assuntos = colecaoDe<AssuntoBot>(this.localService, ASSUNTOS);

  readonly getAssuntoBot = this.assuntos.buscarPorId;
  readonly listarBot = () => this.assuntos.listar(orderBy('ordem'));

  constructor(private readonly localService: LocalService) {}

  /** Stores the subjects that the business does not have yet. Two devices may do so at once. */
  async prepararBot(): Promise<void> {
    const guardados = await this.assuntos.listarUmaVez();
    const faltam = assuntosPadrao.filter(
      ({ referenciaId }) => !guardados.some((guardado) => guardado.referenciaId === referenciaId),
    );
    if (!faltam.length) return;
    await emTransacao(this.localService, async (transacao) => {
      const outros = await Promise.all(faltam.map(({ referenciaId }) => transacao.ler(ASSUNTOS, referenciaId)));
      for (const { respostas, ...assunto } of faltam.filter((_, i) => !outros[i])) {
        const id = assunto.referenciaId;
        transacao.gravar(ASSUNTOS, { ...assunto, id });
        respostas.forEach((mensagem, i) =>
          transacao.gravar(respostasDe(id), { id: String(i + 1), mensagem, ordem: i + 1 }),
        );
      }
    });
  }

  atualizarStatusAssuntoBot({ id }: AssuntoBot, ativado: boolean): Promise<void> {
    return this.assuntos.atualizar({ id, ativado });
  }

  getRespostas(assunto: string): Observable<RespostaBot[]> {
    return this.respostas(assunto).listar(orderBy('ordem'));
  }

  novoIdDeResposta(assunto: string): string {
    return this.respostas(assunto).novoId();
  }

  excluirResposta(assunto: string, id: string): Promise<void> {
    return this.respostas(assunto).excluir(id);
  }

  /** Stores the answers given and the idle time, all of it or nothing. */
  async salvarRespostas(assunto: string, respostas: RespostaBot[], tempoOcioso: string | null): Promise<void> {
    await emTransacao(this.localService, async (transacao) => {
      for (const resposta of respostas) transacao.gravar(respostasDe(assunto), resposta);
      transacao.atualizar<AssuntoBot>(ASSUNTOS, { id: assunto, tempoOcioso });
    });
  }

  private respostas(assunto: string) {
    return colecaoDe<RespostaBot>(this.localService, respostasDe(assunto));
  }
}

function respostasDe(assunto: string): string {
  return `${ASSUNTOS}/${assunto}/respostas`;
}
