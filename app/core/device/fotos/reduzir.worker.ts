/** Makes photos small beside the page, which goes on answering meanwhile. Gives back null for what it cannot read. */
import type { Reducao } from './reduzir-foto';

/** A cut-out picture keeps its transparency, in a format that takes more room. */
const LADO_DO_RECORTE = 800;

addEventListener('message', ({ data }: MessageEvent<Reducao>) => {
  reduzir(data).then(postMessage, () => postMessage(null));
});

async function reduzir({ arquivo, lado }: Reducao): Promise<Blob> {
  // It comes out as it was taken, however the camera was held.
  const foto = await createImageBitmap(arquivo);
  if (temTransparencia(foto)) return desenhar(foto, LADO_DO_RECORTE).convertToBlob({ type: 'image/png' });
  return desenhar(foto, lado).convertToBlob({ type: 'image/jpeg', quality: 0.8 });
}

function temTransparencia(foto: ImageBitmap): boolean {
  const amostra = desenhar(foto, 64);
  const { data } = amostra.getContext('2d')!.getImageData(0, 0, amostra.width, amostra.height);
  return data.some((valor, i) => i % 4 === 3 && valor < 250);
}

function desenhar(foto: ImageBitmap, lado: number): OffscreenCanvas {
  const escala = Math.min(1, lado / Math.max(foto.width, foto.height));
  const [largura, altura] = [foto.width, foto.height].map((medida) => Math.max(1, Math.round(medida * escala)));
  const tela = new OffscreenCanvas(largura!, altura!);
  const pincel = tela.getContext('2d')!;
  pincel.imageSmoothingQuality = 'high';
  pincel.drawImage(foto, 0, 0, tela.width, tela.height);
  return tela;
}
