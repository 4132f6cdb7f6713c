import { Injectable } from '@angular/core';
import { orderBy, where } from 'firebase/firestore';
import { LocalService } from '../../core/business-document/local.service';
import { colecaoDe, type Mudanca } from '../../core/data/colecao';
import { Imagens } from '../../core/data/imagens';
import { TimeService } from '../../core/time/time.service';
import type { MensagemEmpresa } from './mensagem-empresa';
import type { QuandoEnviar } from './quando-enviar';

/** The messages to the customers. Those that are sent at once leave as soon as they are stored. */
@Injectable({ providedIn: 'root' })
export class MensagemEmpresaService {
  private readonly colecao = colecaoDe<MensagemEmpresa>(this.localService, 'mensagens_empresa');

  readonly novoId = this.colecao.novoId;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  /** Live, the last one saved first. */
  readonly buscarTodas = () => this.colecao.listar(orderBy('dataCadastro', 'desc'));
  /** The messages of these kinds, live. */
  readonly buscarPorQuandoEnviar = (...tipos: QuandoEnviar[]) =>
    this.colecao.listar(where('quandoEnviar', 'in', tipos));

  constructor(
    private readonly localService: LocalService,
    private readonly timeService: TimeService,
    private readonly imagens: Imagens,
  ) {}

  /** After a failure it is asked for again with the same id, so that nobody gets the message twice. */
  async cadastrar(mensagem: MensagemEmpresa): Promise<void> {
    await this.colecao.salvarTodos([await this.preparar(mensagem)]);
  }

  async atualizar(mensagem: Mudanca<MensagemEmpresa>): Promise<void> {
    await this.colecao.atualizar(await this.preparar(mensagem));
  }

  /** Takes the banner away at once. */
  async excluirImagem({ id, nomeImg }: MensagemEmpresa): Promise<void> {
    if (nomeImg) await this.imagens.excluir('mensagens_empresa', id, nomeImg);
    await this.colecao.atualizar({ id, imagem: null, nomeImg: null });
  }

  /** A new banner is stored before the message, which would otherwise leave without it. */
  private async preparar<M extends Mudanca<MensagemEmpresa>>(mensagem: M): Promise<M> {
    const { id, imagem } = mensagem;
    const dataCadastro = await this.timeService.getTimestamp(this.localService.local?.timezone ?? undefined);
    const banner = imagem?.startsWith('data:') && (await this.imagens.salvar('mensagens_empresa', id, imagem));
    return { ...mensagem, dataCadastro, ...banner };
  }
}
