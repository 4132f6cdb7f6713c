import { html } from 'hono/html';

/** For the page's script: what is chosen holds at once. */
export const SALVAR_ESCOLHA = `document.querySelector('select').onchange = ({ target }) => target.form.submit();`;

/** Lets a tester decide what becomes of the next request; sent as "proximo". */
export function escolhaDoProximo(rotulo: string, desfechos: Record<string, string>, atual: string) {
  return html`<form method="post">
    <label>
      ${rotulo}
      <select name="proximo">
        ${Object.entries(desfechos).map(
          ([valor, texto]) => html`<option value="${valor}" ${valor === atual ? 'selected' : ''}>${texto}</option>`,
        )}
      </select>
    </label>
    <noscript><button>Salvar</button></noscript>
  </form>`;
}
