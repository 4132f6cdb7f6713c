import { Recusa } from '../../recusa';
import { comoDataUrl } from '../como-data-url';

/** How the files of the accepted formats begin. What a file is called says nothing about it. */
const FORMATOS = [/^\xff\xd8\xff/, /^\x89PNG/, /^RIFF[^]{4}WEBP/];
export const TIPOS_DE_FOTO = 'image/jpeg,image/png,image/webp';
export const ERRO_AO_CARREGAR = 'Erro ao carregar imagem. Tente novamente.';

/** What a worker is given. */
export interface Reducao {
  arquivo: Blob;
  /** The longer side, in pixels. */
  lado: number;
}

/** A photo as data URL: upright, and with no more pixels than asked for. */
export async function reduzirFoto(arquivo: Blob, lado: number): Promise<string> {
  if (!(await ehFoto(arquivo))) throw new Recusa('Este arquivo não é uma foto. Escolha uma imagem JPEG, PNG ou WebP.');
  const menor = await noFundo({ arquivo, lado });
  if (!menor) throw new Recusa(ERRO_AO_CARREGAR);
  return comoDataUrl(menor);
}

export async function ehFoto(arquivo: Blob): Promise<boolean> {
  const inicio = String.fromCharCode(...new Uint8Array(await arquivo.slice(0, 12).arrayBuffer()));
  return FORMATOS.some((formato) => formato.test(inicio));
}

async function noFundo(reducao: Reducao): Promise<Blob | null> {
  const ajudante = new Worker(new URL('./reduzir.worker', import.meta.url), { type: 'module' });
  try {
    return await new Promise((resolver) => {
      ajudante.onmessage = ({ data }: MessageEvent<Blob | null>) => resolver(data);
      ajudante.onerror = () => resolver(null);
      ajudante.postMessage(reducao);
    });
  } finally {
    ajudante.terminate();
  }
}
