import { html } from 'hono/html';

/** For the page's script: what is chosen holds at once. */
export const SALVAR_ESCOLHA = `document.onchange = ({ target }) => target.form.submit();`;

/** Lets a tester decide how somebody outside behaves. */
export function escolha(nome: string, rotulo: string, opcoes: Record<string, string>, atual: string) {
  return html`<form method="post">
    <label>
      ${rotulo}
      <select name="${nome}">
        ${Object.entries(opcoes).map(
          ([valor, texto]) => html`<option value="${valor}" ${valor === atual ? 'selected' : ''}>${texto}</option>`,
        )}
      </select>
    </label>
    <noscript><button>Salvar</button></noscript>
  </form>`;
}
