/**
 * Runs on the server, with the same files that phones load: it draws a menu with what a visitor's app would show first,
 * for the page to wear until that app is there.
 */
import { Component, inject, provideAppInitializer, signal, type Injector, type Provider } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { disableNetwork } from 'firebase/firestore';
import { podeDarBoasVindas } from '../../accounts/primeira-pagina';
import type { Local } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import { Http } from '../../core/data/http';
import { Nuvem } from '../../core/data/nuvem';
import { PrimeirosDocumentos } from '../../core/data/primeiros-documentos';
import { ColorService } from '../../core/look/color.service';
import { NavegacaoService } from '../../core/screens/navegacao.service';
import { aplicarTema } from '../../core/look/tema';
import { AbrirProdutoService } from '../../catalog/abrir-produto.service';
import { ConteudoHome } from '../home/conteudo-home';
import { ResgatesService } from '../resgates.service';

export interface PedidoDeDesenho {
  /** A bundle of the first documents. */
  documentos: string;
  local: string;
  agora: Date;
  /** Gets nothing when a visitor sees something else than the menu first, or the menu is still empty. */
  entregar(vista?: PrimeiraVista): void;
}

export interface PrimeiraVista {
  /** The menu, and the styles of its components. */
  conteudo: string;
  estilos: string;
  /** The business's colours, by the names of their variables, on light paper and on dark. */
  cores: Record<'claras' | 'escuras', string>;
  local: Pick<Local, 'nome' | 'descricao' | 'imagem'>;
}

/** As long as nothing new has shown up, all is there. */
const PAUSA_MS = 300;

@Component({ selector: 'app-root', imports: [ConteudoHome], template: '<conteudo-home />' })
class Moldura {}

export async function desenhar(
  { documentos, local, agora, entregar }: PedidoDeDesenho,
  idioma: Provider,
): Promise<void> {
  const app = await bootstrapApplication(Moldura, {
    providers: [
      idioma,
      { provide: PrimeirosDocumentos, useValue: { pacote: Promise.resolve(documentos) } },
      // The only question is what time it is.
      { provide: Http, useValue: { texto: async () => agora.toISOString() } },
      // Nobody is here who could open or earn anything.
      { provide: AbrirProdutoService, useValue: {} },
      {
        provide: NavegacaoService,
        useValue: { adiantar() {}, voltasAoCardapio: signal(0) },
      },
      { provide: ResgatesService, useValue: { podeResgatarProdutos: signal(false) } },
      provideAppInitializer(async () => {
        inject(LocalService).definirLocal(local);
        await disableNetwork(inject(Nuvem).firestore);
      }),
    ],
  });
  await ficarPronto();
  entregar(lerVista(app.injector));
}

function lerVista(injector: Injector): PrimeiraVista | undefined {
  const { local } = injector.get(LocalService);
  const conteudo = document.querySelector('conteudo-home')!;
  const carregando = conteudo.querySelector('.abertura');
  if (!local || carregando || podeDarBoasVindas({ local, instalado: false, voltaDoGoogle: false, mesa: false }))
    return undefined;
  for (const foto of conteudo.querySelectorAll('img')) foto.setAttribute('loading', 'lazy');
  // The app's menu has the same.
  for (const parte of conteudo.querySelectorAll('[id]')) parte.removeAttribute('id');
  const { nome, descricao, imagem } = local;
  return {
    conteudo: conteudo.outerHTML,
    estilos: Array.from(document.querySelectorAll('style'), ({ textContent }) => textContent).join(''),
    cores: lerCores(injector.get(ColorService)),
    local: { nome, descricao: semFormato(descricao), imagem },
  };
}

/** The documents are read bit by bit, and a long menu grows for a while. */
async function ficarPronto(): Promise<void> {
  let antes = -1;
  for (let agora = 0; agora !== antes; agora = document.querySelectorAll('*').length) {
    antes = agora;
    await new Promise((resolver) => setTimeout(resolver, PAUSA_MS));
  }
}

function semFormato(texto: string | null | undefined): string | undefined {
  const elemento = document.createElement('div');
  elemento.innerHTML = texto ?? '';
  return elemento.textContent?.trim() || undefined;
}

function lerCores(colorService: ColorService): PrimeiraVista['cores'] {
  colorService.event();
  const [claras, escuras] = [false, true].map((matches) => {
    Object.assign(globalThis, { matchMedia: () => ({ matches, addEventListener() {} }) });
    aplicarTema(colorService);
    return document.documentElement.getAttribute('style') ?? '';
  });
  return { claras: claras!, escuras: escuras! };
}
