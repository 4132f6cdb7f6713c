import { Injectable } from '@angular/core';
import {
  collection,
  deleteDoc,
  doc,
  getDocsFromServer,
  limit,
  query,
  setDoc,
  updateDoc,
  where,
  type DocumentReference,
  type QuerySnapshot,
} from 'firebase/firestore';
import { map, ReplaySubject, share, Subject, switchMap, timer, type Observable } from 'rxjs';
import { novoCliente, TipoUsuario, type Usuario } from '../accounts/usuario';
import { urlApi } from '../core/ambiente';
import { LocalService } from '../core/business-document/local.service';
import { documentoAoVivo } from '../core/data/ao-vivo';
import { paraDocumento } from '../core/data/documento';
import { Http } from '../core/data/http';
import { lerInteira } from '../core/data/ler-inteira';
import { Nuvem } from '../core/data/nuvem';
import { lerDocumentoUmaVez, lerUmaVez } from '../core/data/uma-vez';
import { porNome } from '../core/por-nome';
import { mesmoEndereco } from '../delivery/mesmo-endereco';
import type { Cartao } from '../payment/cartao';
import { chaveDo } from './chave-do-cliente';
import { temEsseCelular } from './cliente-conhecido';
import { seguirClientes } from './seguir-clientes';

/** Whoever comes back to the register within that time finds it as it is. */
const DESCANSO_MS = 10 * 60_000;

/**
 * The customers of the business: whoever signed up, and whoever the staff entered. A document goes by the `uid` of its
 * account, or by a generated `id`; it never has both.
 */
@Injectable({ providedIn: 'root' })
export class ClienteService {
  private lista?: { local: string; clientes$: Observable<Usuario[]> };
  /** Keys of the customers that this device has changed. */
  private readonly gravados = new Subject<string>();

  constructor(
    private readonly nuvem: Nuvem,
    private readonly localService: LocalService,
    private readonly http: Http,
  ) {}

  /** Every customer by name, live; all readers share one query. */
  get clientes$(): Observable<Usuario[]> {
    const { id } = this.localService;
    // Those of another unit do not stand in until these have been read.
    if (this.lista?.local !== id) {
      const descanso = {
        connector: () => new ReplaySubject<Usuario[]>(1),
        resetOnRefCountZero: () => timer(DESCANSO_MS),
      };
      this.lista = { local: id, clientes$: this.buscarTodos().pipe(share(descanso)) };
    }
    return this.lista.clientes$;
  }

  /** Whoever reads the customers next, reads them anew. */
  redefinirClientes(): void {
    this.lista = undefined;
  }

  /** As they are stored now, and from then on live. */
  buscarTodos(): Observable<Usuario[]> {
    return this.localService.id$.pipe(
      switchMap(() => this.ler()),
      switchMap((lidos) => seguirClientes(this.localService.colecao('usuarios'), lidos, this.gravados)),
      map((clientes) => this.ordenar(clientes.filter(({ nome }) => nome !== undefined)) ?? []),
    );
  }

  /**
   * Stores a new customer, who then carries his key. One whom the business knows by his phone stays as he is, gets what
   * was missing, and is answered. Without a name nothing happens.
   */
  async cadastrar(cliente: Usuario | null | undefined): Promise<Usuario | undefined> {
    if (!cliente?.nome) return undefined;
    const conta = await this.criarConta(cliente);
    const conhecido = conta ? await this.buscar(conta) : await this.buscarPorCelular(cliente.celular);
    const uid = conta ?? conhecido?.uid ?? null;
    const chave = { uid, id: uid ? null : (conhecido?.id ?? doc(this.localService.colecao('usuarios')).id) };
    const novo = { ...novoCliente(), ...cliente, ...chave, tipo: TipoUsuario.cliente };
    if (conhecido) await this.atualizar({ ...chave, nome: conhecido.nome || novo.nome, ...oQueFalta(conhecido, novo) });
    else await setDoc(this.docDe(chaveDo(novo)), paraDocumento(novo));
    this.gravados.next(chaveDo(novo));
    Object.assign(cliente, chave, { tipo: TipoUsuario.cliente });
    return conhecido;
  }

  /** Writes what the given customer carries, but for what has writers of its own. */
  async atualizar(cliente: Usuario | null | undefined): Promise<void> {
    if (!cliente?.nome) return;
    const {
      pontos,
      score,
      scoreProdutos,
      qntPedidos,
      permiteVendaPrazo,
      fidelidadeBloqueada,
      idMercadoPago,
      idPagarMe,
      ...campos
    } = cliente;
    await this.gravar(chaveDo(cliente), paraDocumento(campos));
  }

  /** Stores the number as it is written: as a CPF, or with more than eleven digits as a CNPJ. */
  async atualizarDocCliente(chave: string, documento: string): Promise<void> {
    const campo = documento.replace(/\D/g, '').length > 11 ? 'cnpj' : 'cpf';
    await this.gravar(chave, { [campo]: documento });
  }

  /** By name, in the given list itself. */
  ordenar(clientes: Usuario[] | null | undefined): Usuario[] | undefined {
    if (!clientes?.length) return undefined;
    for (const cliente of clientes) cliente.nome ??= '';
    return clientes.sort(porNome);
  }

  /** Brings ledger and balances of the given customer up to date. Nobody but the back end writes them. */
  async atualizarFidelidade(cliente: Usuario, chave = chaveDo(cliente)): Promise<void> {
    const { pontos, score, scoreProdutos } = (await lerDocumentoUmaVez<Usuario>(this.docDe(chave))) ?? {};
    Object.assign(cliente, { pontos, score, scoreProdutos });
  }

  async atualizarPrazo(cliente: Usuario, permiteVendaPrazo: boolean): Promise<void> {
    await this.gravar(chaveDo(cliente), { permiteVendaPrazo });
  }

  async atualizarProgramaFidelidade(cliente: Usuario, fidelidadeBloqueada: boolean): Promise<void> {
    await this.gravar(chaveDo(cliente), { fidelidadeBloqueada });
  }

  async excluir(chave: string): Promise<void> {
    await deleteDoc(this.docDe(chave));
    this.gravados.next(chave);
  }

  /** Live; undefined while there is no such customer. */
  buscarPorId(chave: string): Observable<Usuario | undefined> {
    return documentoAoVivo(this.docDe(chave));
  }

  buscar(chave: string): Promise<Usuario | undefined> {
    return lerDocumentoUmaVez(this.docDe(chave));
  }

  listarClientesSemPedido(): Promise<QuerySnapshot> {
    const semPedido = [where('tipo', '==', TipoUsuario.cliente), where('qntPedidos', '<', 1)];
    return getDocsFromServer(query(this.localService.colecao('usuarios'), ...semPedido));
  }

  buscarCartaoUmaVez(uid: string, cartaoId: string): Promise<Cartao | undefined> {
    return lerDocumentoUmaVez(doc(collection(this.docDe(uid), 'cartoes'), cartaoId));
  }

  /** Not somebody who has only typed the number: he would read the address of whoever has it. */
  private async buscarPorCelular(celular: string | null | undefined): Promise<Usuario | undefined> {
    if (!celular) return undefined;
    const doNumero = [where('celular', '==', celular), where('tipo', '==', TipoUsuario.cliente), limit(10)];
    const clientes = await lerUmaVez<Usuario>(query(this.localService.colecao('usuarios'), ...doNumero));
    return clientes.find(temEsseCelular);
  }

  /** Nobody without a connection: then the device has what it knows. */
  private async ler(): Promise<Usuario[]> {
    const colecao = this.localService.colecao('usuarios');
    return lerInteira<Usuario>(this.nuvem, this.http, colecao, 'tipo', TipoUsuario.cliente).catch(() => []);
  }

  /** The business may give every customer with a phone an account of his own, unless it knows him by one already. */
  private async criarConta({ celular, nome }: Usuario): Promise<string | undefined> {
    if (!this.localService.config?.criarAcessoCadastroManual || !celular) return undefined;
    const corpo = { localId: this.localService.local!.id, numero: celular, nome };
    const token = await this.nuvem.identidade();
    const { cadastrado, uid, conhecido } = await this.http.post<{
      cadastrado?: boolean;
      uid?: string;
      conhecido?: string | null;
    }>(`${urlApi}/cadastro-manual-cliente/uid`, corpo, token);
    return conhecido || (cadastrado && uid) || undefined;
  }

  private async gravar(chave: string, campos: object): Promise<void> {
    await updateDoc(this.docDe(chave), campos);
    this.gravados.next(chave);
  }

  private docDe(chave: string): DocumentReference {
    return doc(this.localService.colecao('usuarios'), chave);
  }
}

const OUTROS = ['dataNascimento', 'email', 'indicadorEstadual', 'inscricaoEstadual'] as const;

/** What was typed about a customer and is not stored yet. */
function oQueFalta(guardado: Usuario, { cpf, cnpj, enderecos, ...digitado }: Usuario): Usuario {
  const conhecidos = guardado.enderecos ?? [];
  const novos = (enderecos ?? []).filter((endereco) => !conhecidos.some((outro) => mesmoEndereco(outro, endereco)));
  return {
    ...(!guardado.cpf && !guardado.cnpj && (cpf || cnpj) && { cpf, cnpj }),
    ...Object.fromEntries(
      OUTROS.flatMap((campo) => (guardado[campo] || !digitado[campo] ? [] : [[campo, digitado[campo]]])),
    ),
    ...(novos.length && {
      enderecos: [...conhecidos, ...novos.map((novo) => ({ ...novo, padrao: novo.padrao && !conhecidos.length }))],
    }),
  };
}
