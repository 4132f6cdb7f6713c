import type { Business } from '../business';

const ACEITAS: Record<string, string[]> = {
  Cielo: ['visa', 'mastercard', 'elo', 'amex', 'hipercard', 'diners', 'discover', 'jcb', 'aura'],
  MercadoPago: ['visa', 'master', 'elo', 'amex', 'hipercard'],
  'Pagar.me': ['visa', 'mastercard', 'elo', 'amex', 'hipercard'],
};

/** The card brands that the business's acquirer takes. Customers ask before they have an account. */
export function bandeiras({ api, documents }: Business): void {
  api.get('/pagamento-online/buscar-bandeiras/:local/:tipo', (c) => {
    const { local, tipo } = c.req.param();
    const { adquirentesAtivas } = documents.get<Local>(`locais/${local}`) ?? {};
    const id = adquirentesAtivas?.[tipo];
    const { nome = '' } = (id && documents.get<{ nome: string }>(`locais/${local}/adquirentes/${id}`)) || {};
    return c.json({ bandeiras: ACEITAS[nome] ?? [] });
  });
}

interface Local {
  /** Ids by kind of payment. */
  adquirentesAtivas?: Record<string, string | null>;
}
