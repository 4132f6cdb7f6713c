import { Injectable } from '@angular/core';
import { addIcons } from 'ionicons';
import { cameraOutline, imagesOutline } from 'ionicons/icons';
import { AcaoService } from '../../messages/acao.service';
import { LoadingService } from '../../messages/loading.service';
import { MsgService } from '../../messages/msg.service';
import { Aparelho } from '../aparelho';
import { ERRO_AO_CARREGAR, reduzirFoto, TIPOS_DE_FOTO } from './reduzir-foto';

addIcons({ cameraOutline, imagesOutline });

type Fonte = 'galeria' | 'camera';

/** Pixels of the longer side, enough to read what was photographed. */
const LADO_LEGIVEL = 1600;

/** Photos that people choose to send. */
@Injectable({ providedIn: 'root' })
export class FotosService {
  constructor(
    private readonly aparelho: Aparelho,
    private readonly loadingService: LoadingService,
    private readonly msgService: MsgService,
    private readonly acaoService: AcaoService,
  ) {}

  /**
   * Lets a person take or choose a photo, and gives it as a small data URL. Undefined when there is none, after telling
   * why a file could not be used.
   */
  async escolher(titulo: string, lado = LADO_LEGIVEL): Promise<string | undefined> {
    // A browser asks by itself where the photo comes from.
    const fonte = this.aparelho.instalado ? await this.perguntarFonte(titulo) : 'galeria';
    const arquivo = fonte && (await abrirEscolha(fonte));
    if (!arquivo) return undefined;
    try {
      // Whoever saves before the photo is small would save without it.
      return await this.loadingService.durante(() => reduzirFoto(arquivo, lado));
    } catch (erro) {
      this.acaoService.contarFalha(erro, { aviso: ERRO_AO_CARREGAR });
      return undefined;
    }
  }

  /** Takes a stored picture away at once, if the person means it. Answers whether it is gone. */
  async excluir(gravar: () => Promise<unknown>): Promise<boolean> {
    if (!(await this.confirmarExclusao())) return false;
    const falha = { aviso: 'Não foi possível excluir. Tente novamente ou envie outra imagem.' };
    const excluiu = await this.acaoService.executar(gravar, falha);
    if (excluiu) this.msgService.exibirToast('Imagem excluída com sucesso.');
    return excluiu;
  }

  confirmarExclusao(): Promise<boolean> {
    return this.msgService.perguntar('Aviso', 'Deseja realmente excluir a imagem?');
  }

  private perguntarFonte(titulo: string): Promise<Fonte | undefined> {
    return this.msgService.escolher<Fonte>(titulo, [
      { texto: 'Escolher da galeria', valor: 'galeria', icone: 'images-outline' },
      { texto: 'Tirar foto', valor: 'camera', icone: 'camera-outline' },
    ]);
  }
}

function abrirEscolha(fonte: Fonte): Promise<File | undefined> {
  const campo = document.createElement('input');
  Object.assign(campo, { type: 'file', accept: TIPOS_DE_FOTO });
  if (fonte === 'camera') campo.setAttribute('capture', 'environment');
  return new Promise((resolver) => {
    campo.onchange = () => resolver(campo.files?.[0]);
    campo.oncancel = () => resolver(undefined);
    campo.click();
  });
}
