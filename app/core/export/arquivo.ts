import { plataforma } from '../device/aparelho';

const DOWNLOAD_MS = 60_000;

/** Hands a file to the person: as a download, or in the installed app to wherever he wants to keep or send it. */
export async function salvarArquivo(conteudo: Blob, nome: string): Promise<void> {
  const nomePermitido = nome.replace(/[\\/:*?"<>|\p{Control}]+/gu, '-');
  if (plataforma() !== 'web') return compartilhar(conteudo, nomePermitido);
  const link = document.createElement('a');
  link.href = URL.createObjectURL(conteudo);
  link.download = nomePermitido;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), DOWNLOAD_MS);
}

/** Shows a file in a window of its own. Where that is not possible, it is saved. */
export async function abrirArquivo(conteudo: Blob, nome: string): Promise<void> {
  const janela = plataforma() === 'web' && window.open(URL.createObjectURL(conteudo));
  if (!janela) await salvarArquivo(conteudo, nome);
}

async function compartilhar(conteudo: Blob, nome: string): Promise<void> {
  const [{ Directory, Filesystem }, { Share }] = await Promise.all([
    import('@capacitor/filesystem'),
    import('@capacitor/share'),
  ]);
  const data = await emBase64(conteudo);
  const { uri } = await Filesystem.writeFile({ path: nome, data, directory: Directory.Cache });
  await Share.share({ title: nome, files: [uri] }).catch((erro: unknown) => {
    // Whoever closes the choice has changed his mind.
    if (!(erro instanceof Error && erro.message === 'Share canceled')) throw erro;
  });
}

async function emBase64(conteudo: Blob): Promise<string> {
  const leitor = new FileReader();
  const lido = new Promise<string>((resolver, falhar) => {
    leitor.onload = () => resolver(leitor.result as string);
    leitor.onerror = () => falhar(leitor.error);
  });
  leitor.readAsDataURL(conteudo);
  return (await lido).split(',')[1]!;
}
