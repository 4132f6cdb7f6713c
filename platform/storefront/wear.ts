import { html } from 'hono/html';
import type { PrimeiraVista } from '../../app/storefront/first-view/desenhar';

/** The app's page with what search engines and previews of links tell of the shop. */
export async function bearName(page: string, local: PrimeiraVista['local'], publicUrl: string): Promise<string> {
  const { nome, descricao, imagem } = local;
  const head = await html`<title>${nome}</title>
    <meta property="og:title" content="${nome}" />
    ${descricao && html`<meta name="description" property="og:description" content="${descricao}" />`}
    ${imagem && html`<meta property="og:image" content="${new URL(imagem, publicUrl).href}" />`}`;
  return page.replace(/<title>.*?<\/title>/, () => String(head));
}

/** The app's page, wearing the menu until the app is there. */
export async function wear(page: string, view: PrimeiraVista, publicUrl: string): Promise<string> {
  // Somebody has typed them.
  const [light, dark] = [view.cores.claras, view.cores.escuras].map((colours) => colours.replace(/[<>{}]/g, ''));
  const colours = `:root{${light}}@media(prefers-color-scheme:dark){:root{${dark}}}`;
  const drawing = `<div id="desenho"><style>${colours}${view.estilos}</style>${view.conteudo}</div>`;
  return (await bearName(page, view.local, publicUrl)).replace('<app-root>', (root) => drawing + root);
}
