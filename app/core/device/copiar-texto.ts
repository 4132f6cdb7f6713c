/** Whether the text is now on the clipboard. Browsers refuse a copy that no tap has asked for. */
export async function copiarTexto(texto: string): Promise<boolean> {
  if (!navigator.clipboard) return copiarPelaSelecao(texto);
  try {
    await navigator.clipboard.writeText(texto);
    return true;
  } catch {
    return false;
  }
}

/** A page that did not come over a safe connection, as in a shop's own network, has no clipboard of its own. */
function copiarPelaSelecao(texto: string): boolean {
  const campo = document.createElement('textarea');
  campo.value = texto;
  campo.readOnly = true;
  campo.style.position = 'fixed';
  document.body.append(campo);
  campo.select();
  const copiou = document.execCommand('copy');
  campo.remove();
  return copiou;
}
