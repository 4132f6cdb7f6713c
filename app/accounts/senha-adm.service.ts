import { Injectable } from '@angular/core';
import { urlApi } from '../core/ambiente';
import type { AcaoSenhaAdm } from '../core/business-document/local';
import { LocalService } from '../core/business-document/local.service';
import { Http } from '../core/data/http';
import { Nuvem } from '../core/data/nuvem';
import { NavegacaoService } from '../core/screens/navegacao.service';

export interface RespostaSenhaAdm {
  sucesso: boolean;
  msg: string;
}

/** So long the back end takes the password as given, whatever it was for. */
const VALE_MS = 5 * 60 * 1000;

/** The password with which a business guards its sensitive actions. Only the back end knows it. */
@Injectable({ providedIn: 'root' })
export class SenhaAdmService {
  private informadaEm = -Infinity;

  constructor(
    private readonly http: Http,
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
    private readonly navegacao: NavegacaoService,
  ) {}

  criar(senha: string, opcoes: AcaoSenhaAdm[]): Promise<RespostaSenhaAdm> {
    return this.chamar('post', 'criar', { senha, opcoes });
  }

  /** An empty new password keeps the current one: only the guarded actions change. */
  alterar(senha: string, senhaAtual: string, opcoes: AcaoSenhaAdm[]): Promise<RespostaSenhaAdm> {
    return this.chamar('put', 'alterar', { senha, senhaAtual, opcoes });
  }

  /** It holds longest for what it is asked for. */
  confirmar(senha: string, acoes?: AcaoSenhaAdm[]): Promise<RespostaSenhaAdm> {
    return this.chamar('post', 'confirmar', { senha, acoes });
  }

  remover(senhaAtual: string): Promise<RespostaSenhaAdm> {
    return this.chamar('post', 'remover', { senhaAtual });
  }

  /** Whether the action asks for the password; without an action, whether there is a password. */
  isUsarSenha(acao?: AcaoSenhaAdm): boolean {
    const { senhaAdm, opcoesExibeSenha } = this.localService.local ?? {};
    return Boolean(senhaAdm) && (!acao || Boolean(opcoesExibeSenha?.includes(acao)));
  }

  /** Does what the person asked for, after the password if the business guards any of it. False when it was not given. */
  async comSenhaAdm(acoes: AcaoSenhaAdm | AcaoSenhaAdm[], fazer: () => unknown): Promise<boolean> {
    const guardadas = [acoes].flat().filter((acao) => this.isUsarSenha(acao));
    const permitida = !guardadas.length || (await this.pedirSenha(guardadas));
    if (permitida) await fazer();
    return permitida;
  }

  /** Whether the person may go on: asks for the password if the business guards the action. */
  async permitir(acao: AcaoSenhaAdm): Promise<boolean> {
    return !this.isUsarSenha(acao) || this.pedirSenha([acao]);
  }

  /** The same on a screen that may have been open for hours, or opened without it: nobody is asked twice in a row. */
  async aindaPermitir(acao: AcaoSenhaAdm): Promise<boolean> {
    return Date.now() - this.informadaEm < VALE_MS || this.permitir(acao);
  }

  private async pedirSenha(acoes: AcaoSenhaAdm[]): Promise<boolean> {
    const resposta = await this.navegacao.abrirModal<'SenhaAdmPage', { sucesso: boolean }>(
      'SenhaAdmPage',
      { acoes },
      { classe: 'pagina-senha' },
    );
    if (!resposta?.sucesso) return false;
    this.informadaEm = Date.now();
    return true;
  }

  private async chamar(metodo: 'post' | 'put', caminho: string, corpo: object): Promise<RespostaSenhaAdm> {
    const localId = this.localService.local?.id;
    return this.http[metodo](`${urlApi}/senha-adm/${caminho}`, { ...corpo, localId }, await this.nuvem.identidade());
  }
}
