import { celularDoWhatsApp } from '../../../app/accounts/contato-whatsapp';
import { addressOf } from '../../web/caller';
import type { Business } from '../business';
import { limitRequests, readBody } from '../frame/api';
import type { Data } from '../frame/plain-values';

const DIA_MS = 24 * 3600 * 1000;
/** After a day the customer is asked whether the account is his; after a month the link opens the menu only. */
const PRAZO_MS = DIA_MS;
const VALIDADE_MS = 30 * DIA_MS;
const TENTATIVAS_POR_APARELHO = 100;

/** A link that the business sent to a customer (`tokens_whatsapp`). Its id is the path of the address. */
interface Link {
  /** Phone number without the country code, digits only. */
  wpp: string;
  uid?: string;
  gerouCadastro?: boolean;
}

/** What no client may see or change of a link. */
interface Uso {
  enviado: number;
  /** The first browser that opened it; a link that is passed on signs nobody else in. */
  aparelho?: string;
}

/** Customers who open the menu by a link from the business's WhatsApp are signed in without a code. */
export function linkDoWhatsApp({ accounts, api, attempts, clock, documents, memory, tokens }: Business): void {
  api.post('/login-automatico/confirmar', async (c) => {
    const pedido = await readBody(c, { uid: 'id', tokenWhatsAppId: 'id', localId: 'id' });
    const { uid, tokenWhatsAppId: token, localId: local } = pedido;
    // Some apps tell browsers apart by a number.
    const aparelho = String((pedido as Data)['fingerprint']);
    // Customers of one mobile network share an address. Only what is refused counts.
    const tentativa = { [`link ${addressOf(c)}`]: TENTATIVAS_POR_APARELHO };
    limitRequests(attempts, tentativa);
    const agora = clock.now().getTime();
    const chave = chaveDoUso(local, token);
    const uso = memory.get<Uso>(chave) ?? { enviado: agora };
    const doAparelho = !uso.aparelho || uso.aparelho === aparelho;
    const conta = accounts.find('uid', uid);
    if (!conta || !doAparelho || agora - uso.enviado > VALIDADE_MS || !abreConta(local, token, uid)) {
      return c.json({ token: '', prazoExcedido: false });
    }
    memory.set(chave, { ...uso, aparelho });
    attempts.forgive(tentativa);
    return c.json({ token: tokens.custom(conta), prazoExcedido: agora - uso.enviado > PRAZO_MS });
  });

  /** Only the account of the customer whose phone received the link, and never one of the staff. */
  function abreConta(local: string, token: string, uid: string): boolean {
    if (![local, token, uid].every((id) => /^[\w-]+$/.test(id))) return false;
    const link = documents.get<Link>(`locais/${local}/tokens_whatsapp/${token}`);
    const cliente = documents.get<{ tipo?: string; empresa?: boolean; celular?: string }>(
      `locais/${local}/usuarios/${uid}`,
    );
    return (
      !!link?.gerouCadastro &&
      link.uid === uid &&
      cliente?.tipo === 'Cliente' &&
      !cliente.empresa &&
      cliente.celular === celularDoWhatsApp(link.wpp)
    );
  }
}

/** Sends a customer the link to the menu. */
export function enviarLinkDoCardapio(business: Business, local: string, wpp: string, nome: string): void {
  const text = `Faça seu pedido pelo nosso cardápio: ${criarLinkDoCardapio(business, local, wpp, nome)}`;
  business.outbox.send({ kind: 'WhatsApp', to: celularDoWhatsApp(wpp), text });
}

/**
 * The address of the menu for one customer. A number that is new to the business becomes its customer. Somebody who signs
 * in by e-mail has only typed his number, so the link opens no account of his, and he stays one customer.
 */
export function criarLinkDoCardapio(business: Business, local: string, wpp: string, nome: string): string {
  return business.documents.together(() =>
    criarLink(business, local, { wpp, nome, ...contaDoLink(business, local, wpp, nome) }),
  );
}

/** The same for somebody whose account is known. */
export function criarLink(
  { clock, documents, memory, publicUrl }: Business,
  local: string,
  link: Link & { nome: string },
): string {
  const token = documents.newId();
  documents.together(() => {
    documents.set(`locais/${local}/tokens_whatsapp/${token}`, { ...link });
    memory.set(chaveDoUso(local, token), { enviado: clock.now().getTime() });
  });
  return `${publicUrl}/${token}`;
}

function contaDoLink(
  { accounts, clock, documents }: Business,
  local: string,
  wpp: string,
  nome: string,
): Pick<Link, 'uid' | 'gerouCadastro'> {
  const celular = celularDoWhatsApp(wpp);
  const phone = `+55${celular.replace(/\D/g, '')}`;
  const usuarios = `locais/${local}/usuarios`;
  const conta = accounts.find('phone', phone);
  const conhecido = conta && documents.get<Data>(`${usuarios}/${conta.uid}`);
  if (conhecido) return { uid: conta.uid, gerouCadastro: conhecido['tipo'] === 'Cliente' };
  const doNumero = documents.find<{ uid?: string }>(usuarios, { where: { celular, tipo: 'Cliente' } });
  if (doNumero.some(({ uid }) => uid)) return { gerouCadastro: false };
  const { uid } = conta ?? accounts.create({ phone });
  const fidelidade = { pontos: [], score: 0, scoreProdutos: 0 };
  const cliente = { uid, id: null, nome, celular, email: null, enderecos: [], tipo: 'Cliente', tag: 'botWpp' };
  documents.set(`${usuarios}/${uid}`, { ...cliente, ...fidelidade, dataCadastro: clock.now() });
  return { uid, gerouCadastro: true };
}

function chaveDoUso(local: string, token: string): string {
  return `link-do-whatsapp/${local}/${token}`;
}
