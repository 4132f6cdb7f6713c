/** A file as the text "data:image/png;base64,…". */
export function comoDataUrl(arquivo: Blob): Promise<string> {
  return new Promise((resolver, rejeitar) => {
    const leitor = new FileReader();
    // `readAsDataURL` yields a string, so the cast holds; both handlers are in place before
    // reading starts.
    leitor.onload = () => resolver(leitor.result as string);
    leitor.onerror = () => rejeitar(leitor.error!);
    leitor.readAsDataURL(arquivo);
  });
}
