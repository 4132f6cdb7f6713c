/*
 * Builds a whole HTML page around a title and some content, with style and script written into it.
 * The policy in its head names the script by its SHA-256 hash, so the hash and the script tag have
 * to come from the same string. Plain strings for title and content are escaped, while style and
 * script go in raw.
 */
import { createHash } from 'node:crypto';
import { html, raw } from 'hono/html';

/**
 * Only the fourth cell of a table row may wrap, and it keeps its line breaks; the others stay on
 * one line.
 */
const STYLE = `
  :root { color-scheme: light dark; --paper: #f6f3ef; --card: #fff; --text: #1d1a18; --soft: #6b635d; --line: #ddd5cd }
  @media (prefers-color-scheme: dark) {
    :root { --paper: #171412; --card: #231f1c; --text: #f4efea; --soft: #b3a9a1; --line: #433c36 }
  }
  * { box-sizing: border-box }
  body { margin: 0; padding: 24px 16px; background: var(--paper); color: var(--text); font: 16px/1.5 system-ui, sans-serif }
  main { max-width: 420px; margin: 6vh auto; padding: 24px; background: var(--card); border-radius: 20px }
  main.wide { max-width: 1100px; margin: 0 auto }
  h1 { margin: 0 0 8px; font-size: 1.5rem }
  p { margin: 8px 0; color: var(--soft) }
  form { display: grid; gap: 16px; margin: 16px 0 }
  label { display: grid; gap: 4px; font-weight: 600 }
  input, select { width: 100%; min-height: 48px; padding: 0 12px; border: 1px solid var(--line); border-radius: 12px;
    background: transparent; color: inherit; font: inherit }
  button { min-height: 44px; padding: 8px 20px; border: 0; border-radius: 999px; background: var(--text);
    color: var(--card); font: inherit; font-weight: 600; cursor: pointer }
  a { color: inherit }
  table { width: 100%; border-collapse: collapse }
  th, td { padding: 10px 8px; border-bottom: 1px solid var(--line); text-align: left; vertical-align: top }
  td:nth-child(4) { overflow-wrap: anywhere; white-space: pre-line }
  td:not(:nth-child(4)) { white-space: nowrap }
`;

/** A page of the server's own, beside the app. It runs the given script and no other, whatever stands in its content. */
export function simplePage(title: string, content: unknown, { wide = false, script = '' } = {}) {
  // The browser hashes the text between the tags, so even one space added there would block the
  // script.
  const hash = createHash('sha256').update(script).digest('base64');
  // The inline style needs a permission of its own. Scripts get none beyond the hash, so one in
  // the content is refused.
  const policy = `default-src 'self'; style-src 'unsafe-inline'; script-src 'sha256-${hash}'; object-src 'none'`;
  return html`<!doctype html>
    <html lang="pt-BR">
      <head>
        <meta charset="utf-8" />
        <meta http-equiv="Content-Security-Policy" content="${policy}" />
        <meta name="viewport" content="width=device-width" />
        <title>${title}</title>
        <style>
          ${raw(STYLE)}
        </style>
      </head>
      <body>
        <main class="${wide ? 'wide' : ''}">
          <h1>${title}</h1>
          ${content}
        </main>
        ${raw(`<script>${script}</script>`)}
      </body>
    </html>`;
}
