import { celularDoWhatsApp } from '../../../app/accounts/contato-whatsapp';
import { TipoUsuario, type Usuario } from '../../../app/accounts/usuario';
import type { Local } from '../../../app/core/business-document/local';
import type { Business } from '../business';
import { SEM_PERMISSAO } from '../accounts/equipe';
import { criarLink } from '../accounts/link-do-whatsapp';
import { readBody, Refusal } from '../frame/api';

/** Within a quarter of an hour. Each costs the business something. */
const CONVITES = 30;

/** A customer whom the staff enters can sign in by his phone later: the account is made for the number now. */
export function clienteManual(business: Business): void {
  const { api, accounts, attempts, documents, equipe, outbox } = business;

  api.post('/cadastro-manual-cliente/uid', async (c) => {
    const { localId, numero, nome } = await readBody(c, { localId: 'id', numero: 'text', nome: 'text' });
    const { permissoes } = equipe.exigir(c, localId);
    const daLista = permissoes.menu.some((menu) => menu === 'Clientes' || menu === 'Notas Fiscais');
    const atende = permissoes.pedidos.includes('Cadastrar') || daLista;
    if (!atende) throw new Refusal(403, SEM_PERMISSAO);
    const digitos = numero.replace(/\D/g, '');
    if (!/^\d{10,11}$/.test(digitos)) return c.json({ cadastrado: false });
    const phone = `+55${digitos}`;
    const { uid } = accounts.find('phone', phone) ?? accounts.create({ phone });
    const registro = documents.get<Usuario>(`locais/${localId}/usuarios/${uid}`);
    if (registro) {
      // Older apps would write a whole new record over it, if the account were said to be new. A customer of the business
      // stays the one he is; somebody of the staff gets a second record for what he orders.
      return c.json({ cadastrado: false, conhecido: registro.tipo === TipoUsuario.cliente ? uid : null });
    }
    convidar(localId, { wpp: digitos, nome, uid, gerouCadastro: true });
    return c.json({ cadastrado: true, uid });
  });

  function convidar(local: string, link: Parameters<typeof criarLink>[2]): void {
    const { nome, config } = documents.get<Local>(`locais/${local}`) ?? {};
    if (!config?.enviarAcessoCadastro || attempts.count({ [`convite ${local}`]: CONVITES })) return;
    const convite = config.msgAcessoCadastro || 'agora você também pode fazer seus pedidos pelo nosso aplicativo!';
    const text = `${nome}: ${convite} ${criarLink(business, local, link)}`;
    outbox.send({ kind: 'WhatsApp', to: celularDoWhatsApp(link.wpp), text });
  }
}
