import { html } from 'hono/html';
import type { MensagemEmpresa } from '../../../../app/loyalty/messages/mensagem-empresa';
import { EMAIL } from '../../../auth/accounts';
import { simplePage } from '../../../web/simple-page';
import type { Business } from '../../business';
import { Refusal } from '../../frame/api';
import type { Pessoa } from './publico';

const UM_ANO = 365 * 24 * 3600;

/**
 * Brings a message to one customer: to his device, or by e-mail when the app can no longer reach him there. Whoever
 * wants no messages gets none; a link in each e-mail says so for him.
 */
export function criarEntrega({ api, documents, outbox, publicUrl, push, tokens }: Business) {
  api.get('/mensagens/parar/:chave', (c) => {
    const { nome } = documents.get<{ nome?: string }>(`locais/${abrir(c.req.param('chave')).local}`) ?? {};
    // Programs that read mail open its links, so it takes a tap.
    const pergunta = html`<p>Não quer mais receber mensagens e promoções de ${nome}?</p>
      <form method="post"><button>Parar de receber</button></form>`;
    return c.html(simplePage('Mensagens', pergunta));
  });

  api.post('/mensagens/parar/:chave', (c) => {
    const { local, uid } = abrir(c.req.param('chave'));
    const pessoa = `locais/${local}/usuarios/${uid}`;
    if (documents.get(pessoa)) documents.update(pessoa, { recebeMensagens: false });
    return c.html(simplePage('Mensagens', html`<p>Pronto. Você não vai mais receber mensagens.</p>`));
  });

  return (local: string, id: string, uid: string, { email, recebeMensagens }: Pessoa): void => {
    const caminho = `locais/${local}/mensagens_empresa/${id}`;
    const mensagem = documents.get<MensagemEmpresa>(caminho);
    // The staff may have deleted it while it was on its way.
    if (!mensagem || recebeMensagens === false) return;
    const { titulo, conteudo, imagem } = mensagem;
    const contar = (contador: 'qntEnvio' | 'qntEnvioEmail') =>
      documents.update(caminho, { [contador]: (mensagem[contador] ?? 0) + 1 });
    if (push.alcanca(local, uid)) {
      const aviso = { title: titulo, body: conteudo, ...(imagem && { imagem }) };
      push.enviar(local, uid, { ...aviso, tipo: 'msgEmpresa', msgEmpresaId: id });
      contar('qntEnvio');
      // Whoever types a list of strangers into his account would have the business write to all of them.
    } else if (email && EMAIL.test(email.trim()) && outbox.sendsMail) {
      const chave = tokens.sign('messages', { local, uid }, UM_ANO);
      const text = `${titulo}: ${conteudo}\n\nNão quer mais receber? ${publicUrl}/api/mensagens/parar/${chave}`;
      const picture = imagem ? new URL(imagem, publicUrl).href : undefined;
      outbox.send({ kind: 'E-mail', to: email, subject: titulo, text, picture });
      contar('qntEnvioEmail');
    }
  };

  function abrir(chave: string): { local: string; uid: string } {
    const dono = tokens.open('messages', chave);
    if (!dono) throw new Refusal(404, 'Este endereço não vale mais.');
    return dono as { local: string; uid: string };
  }
}
