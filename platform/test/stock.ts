import { TipoVinculo, type UnidadeMedida } from '../../app/stock/insumo';
import type { VinculosGuardados } from '../stock/vinculos-guardados';
import type { TestPlatform } from './test-platform';

/** A product that is this stock item itself, or takes so much of it; or the same of an option item. */
interface Uso {
  produto?: string;
  item?: string;
  /** Only in this product. */
  em?: string;
  usa?: number;
}

/** Puts a stock item on hand, and links what is made of it. */
export function addStock(
  { platform: { clock, insumos, movimentos, vinculos } }: TestPlatform,
  local: string,
  insumoId: string,
  quantidade: number,
  ...usos: Uso[]
): void {
  const agora = clock.now();
  const codigo = String(insumos.listar(local).length + 1).padStart(5, '0');
  const unidadeMedida: UnidadeMedida = 'Quilograma';
  const dados = { codigo, nome: insumoId, categoriaId: 'geral', unidadeMedida, quantidadeMinima: 0, descricao: null };
  insumos.salvarCategoria(local, 'geral', 'Geral');
  insumos.cadastrar(local, insumoId, dados, agora);
  const entrada = { operacao: 'Entrada', tipo: 'CadastroInsumo', quantidade, data: agora } as const;
  movimentos.registrar(local, insumos.buscar(local, insumoId)!, entrada, agora);
  for (const { produto, item, em, usa } of usos) {
    const vinculo: Parameters<VinculosGuardados['vincular']>[2] = {
      id: (produto ?? item)!,
      insumoId,
      produtoId: em ?? null,
      opcaoId: null,
      quantidade: usa ?? 1,
      vinculo: usa ? TipoVinculo.USA : TipoVinculo.PROPRIO,
    };
    vinculos.vincular(local, produto ? 'produtos' : 'itens', vinculo);
  }
}
