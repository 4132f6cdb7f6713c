import { AcaoSenhaAdm } from '../../../app/core/business-document/local';
import { GUARDADO } from '../../../app/core/guardado';
import { CREDENCIAIS } from '../../outside/acquirer/adquirente';
import { chaveDaConfiguracao } from '../../stock/configuracao-guardada';
import { openKitchen } from '../orders';
import { addManager } from '../people';
import { addStock } from '../stock';
import type { TestPlatform } from '../test-platform';

export const PESSOAS = ['rui', 'eva', 'lia'];
/** So much of what a dish is made of is there in the beginning. */
export const MASSA = 1000;
/** What everybody has already, of points and of products. */
export const PONTOS = 5;
/** In which the soup is to be had, and what they cost besides. */
export const TAMANHOS = { pequena: 0, grande: 10 } as const;
/** All dishes cost the same, the cheese by the kilogram. */
export const PRATOS = ['prato', 'sopa', 'queijo'];
/** For a delivery, in reais. */
export const TAXA = 5;

/** A business with two dishes, a coupon for half of an order, and all its guarded actions behind a password. */
export function abrirLoja(server: TestPlatform, local: string, tipo: string): void {
  const { adquirente, clock, documents, memory } = server.platform;
  const daLoja = `locais/${local}`;
  documents.set(daLoja, {
    id: local,
    fidelidade: { on: true, tipo, valPto: 10, descPt: 1, limDes: 5, onCupom: true, qntProdutos: 5 },
    valorTaxaQualquer: `${TAXA},00`,
    config: {
      vendaPrazo: true,
      consumir: true,
      permiteAcrescimoJuros: true,
      financeiroConfig: { ativado: true, ativadoCaixa: true },
    },
    adquirentesAtivas: { credito: 'mp', pix: 'mp' },
    senhaAdm: GUARDADO,
    opcoesExibeSenha: Object.values(AcaoSenhaAdm),
  });
  documents.set(`${daLoja}/adquirentes/mp`, { id: 'mp', nome: 'MercadoPago', ...CREDENCIAIS.MercadoPago });
  const metade = {
    on: true,
    tipo: 'Cupom',
    tipoValor: 'Porcentagem',
    valorDesconto: 50,
    incluiValorEntrega: true,
    qntUtilizado: 0,
  };
  documents.set(`${daLoja}/cupons_desconto/metade`, metade);
  openKitchen(server, local);
  const prato = documents.get(`${daLoja}/produtos/prato`)!;
  const tamanho = { id: 'tamanho', nome: 'Tamanho', obrigatorio: true, qnt: 1, qntMin: 1 };
  const itens = Object.entries(TAMANHOS).map(([id, preco]) => ({ id, nome: id, preco: `${preco},00`, on: true }));
  const sopa = { ...prato, id: 'sopa', nome: 'sopa', aceitaOpcoes: true, opcoes: [{ ...tamanho, itens }] };
  documents.set(`${daLoja}/produtos/sopa`, sopa);
  documents.set(`${daLoja}/produtos/queijo`, { ...prato, id: 'queijo', nome: 'queijo', medida: 'Kilograma' });
  memory.set(chaveDaConfiguracao(local), { ativado: true });
  addStock(server, local, `massa-${local}`, MASSA, { produto: 'prato' });
  addManager(server, local, 'ana');
  const pedidos = ['Cadastrar', 'Confirmar', 'Produzir', 'Entregar', 'Finalizar', 'Rejeitar'];
  const garcom = { empresa: true, tipo: 'Garçom', permissoes: { menu: ['Pedidos'], pedidos } };
  for (const uid of PESSOAS) {
    const pessoa = { uid, nome: uid, score: PONTOS, scoreProdutos: PONTOS, permiteVendaPrazo: uid === 'eva' };
    documents.set(`${daLoja}/usuarios/${uid}`, { ...pessoa, ...(uid === 'lia' ? garcom : { tipo: 'Cliente' }) });
    const { id } = adquirente.guardarCartao(uid, '4111111111111234', 'Visa');
    documents.set(`${daLoja}/usuarios/${uid}/cartoes/${id}`, { id, tipo: 'CREDITO', adquirenteId: 'mp' });
  }
  documents.set(`${daLoja}/caixas_financeiro/c0`, { status: 'aberto', saldoInicial: 0, dataHora: clock.now() });
}
