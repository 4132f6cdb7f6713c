import type { Business } from '../business';

/** Why something is off. What the staff has switched off itself has a reason only when another one comes on top. */
type Motivo = 'equipe' | 'hora' | 'categoria' | 'estoque';

export interface Vendavel {
  on?: boolean;
  desativado?: string | null;
  /** The last reason, for the staff to read. */
  foraPor?: string | null;
}

/**
 * Takes products or option items off the menu and brings them back when the last reason for it is gone. What the staff
 * has switched off itself stays off.
 */
export function foraDeVenda(
  { documents, memory }: Pick<Business, 'documents' | 'memory'>,
  colecao: 'produtos' | 'itens_opcao' = 'produtos',
) {
  const pasta = colecao === 'produtos' ? '' : `${colecao}/`;
  const chave = (local: string, id: string) => `fora-de-venda/${local}/${pasta}${id}`;
  const motivosDe = (local: string, produto: string) => memory.get<Motivo[]>(chave(local, produto)) ?? [];

  function guardar(local: string, produto: string, motivos: Motivo[]): void {
    if (motivos.length) memory.set(chave(local, produto), motivos);
    else memory.remove(chave(local, produto));
  }

  return {
    /** `desativado` is what the staff reads beside the product. */
    tirar(local: string, produto: Vendavel & { id: string }, motivo: Motivo, desativado = produto.desativado): void {
      const anteriores = produto.on ? [] : motivosDe(local, produto.id);
      const motivos = produto.on || anteriores.length ? anteriores : (['equipe'] as const);
      guardar(local, produto.id, [...new Set([...motivos, motivo])]);
      if (!produto.on && (motivos.includes('equipe') || produto.desativado === desativado)) return;
      documents.update(`locais/${local}/${colecao}/${produto.id}`, { on: false, desativado, foraPor: motivo });
    },

    devolver(local: string, produto: string, motivo: Motivo): void {
      const motivos = motivosDe(local, produto);
      if (!motivos.includes(motivo)) return;
      const restantes = motivos.filter((outro) => outro !== motivo);
      guardar(local, produto, restantes);
      if (!restantes.length) documents.update(`locais/${local}/${colecao}/${produto}`, { on: true, foraPor: null });
    },

    /** Brings back what the staff had switched off for a while, unless one of these reasons or the stock keeps it off. */
    repor(local: string, produto: string, motivos: Motivo[]): void {
      const restantes = [...motivos, ...motivosDe(local, produto).filter((motivo) => motivo === 'estoque')];
      guardar(local, produto, restantes);
      if (!restantes.length) documents.update(`locais/${local}/${colecao}/${produto}`, { on: true, foraPor: null });
    },

    /** The staff has switched it by hand, whatever the reasons were. */
    esquecer(local: string, produto: string): void {
      guardar(local, produto, []);
    },
  };
}
