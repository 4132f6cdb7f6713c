import { FormaPagamentoTipo, type Local } from '../../core/business-document/local';

const { dinheiro, online, prazo } = FormaPagamentoTipo;

/** How a customer can pay at the counter. What is paid in the app only the customer can pay. */
export function formasOferecidas({ fps = [], config }: Partial<Pick<Local, 'fps' | 'config'>>): FormaPagamentoTipo[] {
  const semOnline = fps.filter((forma) => forma !== online);
  const soOnline = fps.length > 0 && !semOnline.length;
  const formas = soOnline ? Object.values(FormaPagamentoTipo).filter((forma) => forma !== online) : semOnline;
  if (config?.vendaPrazo && !formas.includes(prazo)) formas.push(prazo);
  return formas.length ? formas : [dinheiro];
}

/** The same for somebody of whom only the name is known. */
export function semVendaAPrazo(formas: FormaPagamentoTipo[]): FormaPagamentoTipo[] {
  return formas.filter((forma) => forma !== prazo);
}

/** Every kind of card with each of its brands: "Crédito Visa". */
export function cartoesAceitos({ cartoes = [], tipoCartoes = [] }: Pick<Local, 'cartoes' | 'tipoCartoes'>): string[] {
  return cartoes.flatMap((tipo) => {
    // Older entries are the bare name of the brand.
    const bandeiras: (string | { nome: string })[] =
      tipoCartoes.find((aceito) => aceito.tipo === tipo)?.bandeiras ?? [];
    return bandeiras.map((bandeira) => `${tipo} ${typeof bandeira === 'string' ? bandeira : bandeira.nome}`);
  });
}

export function chavesPix({ chavesPix: chaves = [] }: Pick<Local, 'chavesPix'>): string[] {
  return chaves.map((chave) => (typeof chave === 'string' ? chave : chave.chave));
}
