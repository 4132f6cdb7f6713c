import { Injectable } from '@angular/core';
import { addIcons } from 'ionicons';
import { createOutline, trashOutline } from 'ionicons/icons';
import { AcaoService, type Falha } from '../messages/acao.service';
import { MsgService } from '../messages/msg.service';

addIcons({ createOutline, trashOutline });

interface Entrada {
  texto: string;
  icone?: string;
  /** Cannot be undone. */
  destrutiva?: boolean;
}

/** Leads to another screen or question. */
interface EntradaQueAbre extends Entrada {
  abrir: () => Promise<unknown>;
}

/** Stores something, if need be after a question, and tells that it has. */
export interface EntradaQueGrava extends Entrada {
  pergunta?: { titulo: string; subtitulo?: string; texto?: string };
  /** After the question: asks for a password, for example. */
  permitir?: () => Promise<boolean>;
  gravar: () => Promise<unknown>;
  feito: string;
  /** How long that is said, in milliseconds. */
  duracao?: number;
  tituloDaFalha: Falha;
  textoDaFalha?: string;
}

const EDITAR = 'Editar';

export type EntradaDoMenu = EntradaQueAbre | EntradaQueGrava;

export function editar(abrir: () => Promise<unknown>): EntradaQueAbre {
  return { texto: EDITAR, icone: 'create-outline', abrir };
}

export function excluir(gravar: () => Promise<unknown>, titulo: string, texto?: string): EntradaQueGrava {
  return {
    texto: 'Excluir',
    icone: 'trash-outline',
    destrutiva: true,
    pergunta: { titulo, texto },
    gravar,
    feito: 'Excluído com sucesso.',
    tituloDaFalha: 'Falha ao excluir',
  };
}

/** What can be done with a row of a list. */
@Injectable({ providedIn: 'root' })
export class MenuDaLinha {
  constructor(
    private readonly msgService: MsgService,
    private readonly acaoService: AcaoService,
  ) {}

  /** Offers the entries and does what is chosen. */
  abrir(...entradas: EntradaDoMenu[]): Promise<void> {
    return this.abrirCom({}, ...entradas);
  }

  /** The same under a title of its own, or with the name of the row. */
  async abrirCom(
    { titulo = 'O que deseja fazer?', subtitulo }: { titulo?: string; subtitulo?: string },
    ...entradas: EntradaDoMenu[]
  ): Promise<void> {
    // What is wanted most often stands first.
    const emOrdem = entradas.toSorted((a, b) => Number(b.texto === EDITAR) - Number(a.texto === EDITAR));
    const opcoes = emOrdem.map((entrada) => ({ ...entrada, valor: entrada }));
    const escolhida = await this.msgService.escolher(titulo, opcoes, undefined, subtitulo);
    if (!escolhida) return;
    await ('abrir' in escolhida ? escolhida.abrir() : this.gravar(escolhida));
  }

  /** Does one thing at once, for a row that has a button for it. */
  async gravar({ pergunta, permitir, gravar, feito, duracao, ...falha }: EntradaQueGrava): Promise<void> {
    if (pergunta && !(await this.msgService.perguntar(pergunta.titulo, pergunta.texto, pergunta))) return;
    if (permitir && !(await permitir())) return;
    const gravou = await this.acaoService.executar(gravar, falha.tituloDaFalha, falha.textoDaFalha);
    if (gravou) this.msgService.exibirToast(feito, duracao);
  }
}
