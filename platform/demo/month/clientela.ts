import { novoCliente, TipoUsuario, type Cliente, type Dispositivo } from '../../../app/accounts/usuario';
import { somarDias } from '../../../app/core/time/calendario';
import { diaEm } from '../../../app/core/time/fuso';
import type { Business } from '../../business/business';
import { idDe } from '../catalogo';
import { criarEndereco } from '../unidades';

/** Whoever comes first orders most. The last ones have signed up and never ordered. */
const NOMES = [
  'Adriana Teles',
  'Oficina do Largo',
  'Estúdio Araucária',
  'Bento Queiroz',
  'Cecília Rangel',
  'Danilo Freitas',
  'Elisa Monteiro',
  'Fabrício Nogueira',
  'Gisele Pacheco',
  'Hugo Barreto',
  'Inês Cavalcanti',
  'Jonas Figueira',
  'Karina Duarte',
  'Leandro Sampaio',
  'Marta Vilela',
  'Nelson Peixoto',
  'Olívia Brandão',
  'Paulo Serrano',
  'Quitéria Lemos',
  'Renato Aguiar',
  'Sofia Martins',
  'Tomás Bastos',
  'Úrsula Camargo',
  'Valter Esteves',
  'Wanda Correia',
  'Yara Medeiros',
  'Zeca Portela',
  'Clara Pires',
  'Heitor Ramos',
  'Noemi Tavares',
  'Saulo Brito',
  'Tereza Godoy',
];
const NUNCA_PEDIRAM = 4;

/** Companies nearby, whose meals are paid for later. */
const A_PRAZO = ['Estúdio Araucária', 'Oficina do Largo'];

/** Whoever has the app is told of offers there. */
const CELULAR: Dispositivo = {
  isApp: true,
  platform: 'android',
  versionApp: '1.0.0',
  versionOS: '14',
  browser: null,
  versionBrowser: null,
  marca: null,
  model: null,
};

const RUAS = ['Rua das Laranjeiras', 'Rua do Chafariz', 'Travessa dos Jasmins', 'Avenida dos Pinheirais'];
const DIAS_ENTRE_ANIVERSARIOS = 11;

/** The customers of a business sign up, one of whom has his birthday today. Answers those who are going to order. */
export function cadastrarClientela(
  { accounts, clock, documents }: Business,
  local: string,
  bairros: string[],
): Cliente[] {
  const hoje = diaEm(new Date());
  const cadastrados = NOMES.map((nome, i) => {
    const final = `0${i + 20}0`;
    const { uid } = accounts.create({ phone: `+554198888${final}` });
    const endereco = criarEndereco(um(RUAS, i), `${40 + i * 17}`, um(bairros, i), '80020000', -25.43, -49.27);
    const [, mes, dia] = somarDias(hoje, i * DIAS_ENTRE_ANIVERSARIOS).split('-');
    const cliente = {
      ...novoCliente(),
      uid,
      nome,
      celular: `(41) 98888-${final}`,
      // Only some have said where mail reaches them.
      email: i % 3 ? null : `${idDe(nome)}@cliente.example`,
      tipo: TipoUsuario.cliente,
      tag: 'celular' as const,
      enderecos: [{ ...endereco, padrao: true }],
      dataAniversario: `${dia}-${mes}`,
      dataNascimento: `${1958 + i}-${mes}-${dia}`,
      device: i % 2 ? null : CELULAR,
      permiteVendaPrazo: A_PRAZO.includes(nome),
    };
    documents.set(`locais/${local}/usuarios/${uid}`, { ...cliente, dataCadastro: clock.now() });
    return cliente;
  });
  return cadastrados.slice(0, -NUNCA_PEDIRAM);
}

/** Begins anew after the last one. */
function um<Item>(itens: Item[], i: number): Item {
  return itens[i % itens.length]!;
}
