import { Injectable } from '@angular/core';
import { limit, orderBy, query, where, type QueryConstraint } from 'firebase/firestore';
import { defer, type Observable } from 'rxjs';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { colecaoDe, type Mudanca, type Novo } from '../core/data/colecao';
import { Http, ouSemResposta } from '../core/data/http';
import { lerUmaVez } from '../core/data/uma-vez';
import { numero } from '../core/dinheiro';
import { diaEm } from '../core/time/fuso';
import { TipoCupom, type Cupom, type UtilizacaoCupom } from './cupom';
import { mensagemDoCupom, type Anunciado } from './mensagem-do-cupom';
import { encontrarPorCodigo } from './regras-do-cupom';

const ativos = where('on', '==', true);
const automaticos = [ativos, where('tipo', '==', TipoCupom.auto)];

/** The business's discount coupons. */
@Injectable({ providedIn: 'root' })
export class DescontoService {
  private readonly colecao = colecaoDe<Cupom>(this.localService, 'cupons_desconto');

  readonly cadastrar = this.colecao.cadastrar;
  readonly excluir = this.colecao.excluir;
  readonly buscarPorId = this.colecao.buscarPorId;
  /** The newest first, live. */
  readonly buscarTodos = () => this.colecao.listar(orderBy('cadastro', 'desc'));
  /** Live, for the staff: customers do not read the codes of others. */
  readonly buscarTodosAtivos = () => this.colecao.listar(ativos);
  /** The active coupon that needs no code, live; there is at most one. */
  readonly listarAutomaticos = () => this.colecao.listar(...automaticos);
  readonly buscarUmaVezPorId = this.colecao.buscarPorIdUmaVez;

  constructor(
    private readonly localService: LocalService,
    private readonly http: Http,
  ) {}

  /** Stores what was typed, as a new coupon or, with an `id`, in the stored one. */
  async salvar({ id, ...digitado }: Novo<Cupom> & { id?: string }): Promise<void> {
    const cupom = paraGravar(digitado);
    await (id ? this.atualizar({ ...cupom, id }) : this.cadastrar(cupom));
  }

  /** Leaves what the back end counts and stamps as it is. */
  atualizar({ qntUtilizado, cadastro, notificarDenovo, ...cupom }: Mudanca<Cupom>): Promise<void> {
    return this.colecao.atualizar(cupom);
  }

  alterarStatus(id: string, on: boolean): Promise<void> {
    return this.colecao.atualizar({ id, on });
  }

  /** Has the back end tell the customers about the coupon. */
  notificarClientes(id: string): Promise<void> {
    return this.colecao.atualizar({ id, notificarDenovo: true });
  }

  /** The active coupon that needs no code, if there is one. */
  buscarAutomatico(): Observable<Cupom | null> {
    return defer(() => this.primeiro(...automaticos));
  }

  /** Whether there is any active coupon whose code could be typed. */
  existeCodigo(): Promise<boolean> {
    const parametros = new URLSearchParams({ localId: this.localService.id! });
    const resposta = this.http.get<{ existem: boolean }>(`${urlApi}/cupons/existem?${parametros.toString()}`);
    return this.ouNoBanco(
      resposta.then(({ existem }) => existem),
      (ativos) => ativos.some(({ codigo }) => codigo),
    );
  }

  /** The active coupon of the code that a customer has typed, in whatever case. Only the back end knows all codes. */
  buscarPeloDigitado(codigo: string): Promise<Cupom | undefined> {
    const corpo = { localId: this.localService.id!, codigo };
    const resposta = this.http.post<{ id: string | null }>(`${urlApi}/cupons/codigo`, corpo);
    return this.ouNoBanco(
      resposta.then(({ id }) => (id ? this.buscarUmaVezPorId(id) : undefined)),
      (ativos) => encontrarPorCodigo(ativos, codigo),
    );
  }

  /** Only a code written exactly so. */
  buscarPorCodigo(codigo: string): Promise<Cupom | null> {
    return this.primeiro(where('codigo', '==', codigo));
  }

  /** Every use of the coupon, the latest first, live. */
  buscarClientesCupom(id: string): Observable<UtilizacaoCupom[]> {
    return this.localService.consultar(`cupons_desconto/${id}/clientes`, orderBy('uso', 'desc'));
  }

  /** Every use of it by an order that went to that door, live. */
  buscarUsosNaPorta(id: string, porta: string): Observable<UtilizacaoCupom[]> {
    return this.localService.consultar(`cupons_desconto/${id}/clientes`, where('porta', '==', porta));
  }

  async buscarUsoDoCupomPorCliente(id: string, uid: string): Promise<number> {
    const usos = this.localService.colecao(`cupons_desconto/${id}/clientes`);
    return (await lerUmaVez(query(usos, where('uid', '==', uid)))).length;
  }

  msgExemplo(cupom: Anunciado): string {
    return mensagemDoCupom(cupom, diaEm(new Date()));
  }

  /** Where the back end knows no codes, the database shows the active coupons to everybody. */
  private ouNoBanco<T>(resposta: Promise<T>, procurar: (ativos: Cupom[]) => T): Promise<T> {
    return ouSemResposta(resposta, async () => procurar(await this.colecao.listarUmaVez(ativos)));
  }

  private async primeiro(...filtros: QueryConstraint[]): Promise<Cupom | null> {
    const [cupom] = await this.colecao.listarUmaVez(...filtros, limit(1));
    return cupom ?? null;
  }
}

/** What was typed, in the form in which it is stored. */
function paraGravar(digitado: Novo<Cupom>): Novo<Cupom> {
  return {
    ...digitado,
    valorDesconto: numero(digitado.valorDesconto),
    valorMinimo: numero(digitado.valorMinimo),
    limiteUso: inteiro(digitado.limiteUso),
    limiteUsoCliente: inteiro(digitado.limiteUsoCliente),
    codigo: digitado.tipo === TipoCupom.auto ? null : digitado.codigo,
  };
}

function inteiro(valor: number | string | null | undefined): number | null {
  return valor === null || valor === undefined || valor === '' ? null : Number(valor);
}
