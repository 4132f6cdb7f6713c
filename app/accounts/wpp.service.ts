import { Injectable } from '@angular/core';
import { doc, getDoc, updateDoc, type DocumentSnapshot } from 'firebase/firestore';
import { AuthService } from './auth.service';
import type { TokenWhatsApp } from './entrada-pelo-link';
import { LocalService } from '../core/business-document/local.service';
import { relatarAoBugsnag } from '../core/reporting/crash-reporters';
import { celularDoWhatsApp, type ContatoWhatsApp } from './contato-whatsapp';

const CONTATO = 'whatsapp';
const TOKEN = 'tokenWhatsApp';

/** The links to the menu that the business sends by WhatsApp: each is made for one customer. */
@Injectable({ providedIn: 'root' })
export class WppService {
  constructor(
    private readonly authService: AuthService,
    private readonly localService: LocalService,
  ) {}

  /** Remembers the customer for whom the link was made that opened the app, if one did. Never fails. */
  async salvarWppStorage(): Promise<void> {
    const token = location.pathname.trim().replace('/', '');
    if (this.authService.isEquipe() || !token || token.includes('/')) return;
    try {
      const { wpp, nome } = lerLink(await this.buscar(token)) ?? {};
      if (!wpp) return;
      const contato: ContatoWhatsApp = { nome: nome || '', celular: celularDoWhatsApp(wpp) };
      localStorage.setItem(CONTATO, JSON.stringify(contato));
      localStorage.setItem(TOKEN, token);
    } catch (erro) {
      localStorage.removeItem(CONTATO);
      localStorage.removeItem(TOKEN);
      console.error(erro);
      relatarAoBugsnag(erro);
    }
  }

  /** Gives the link to the customer who signed in with it, unless it already is somebody's. */
  async atualizarToken(): Promise<void> {
    const token = localStorage.getItem(TOKEN);
    const { uid } = this.authService;
    if (!token || !uid || !this.authService.isCliente()) return;
    const documento = await this.buscar(token);
    const link = lerLink(documento);
    if (link && !link.uid) await updateDoc(documento.ref, { uid });
  }

  getWhatsAppStorage(): ContatoWhatsApp | null {
    const texto = localStorage.getItem(CONTATO);
    if (!texto || texto === 'undefined') return null;
    try {
      return JSON.parse(texto) as ContatoWhatsApp | null;
    } catch (erro) {
      relatarAoBugsnag(erro);
      return null;
    }
  }

  private buscar(token: string): Promise<DocumentSnapshot> {
    return getDoc(doc(this.localService.colecao('tokens_whatsapp'), token));
  }
}

function lerLink(documento: DocumentSnapshot): TokenWhatsApp | undefined {
  return documento.data();
}
