import { expect, type APIRequestContext } from '@playwright/test';
import { changeFields } from '../../platform/business/frame/documents';
import type { Data } from '../../platform/business/frame/plain-values';
import type { Fields } from '../../platform/firestore/value';
import { DEMO_PASSWORD } from './people';

const DOCUMENTS = 'projects/local/databases/(default)/documents';

interface Found {
  name: string;
  fields: Fields;
}

/** Acts on the orders of one business as the app of a certain person does. */
export class Orders {
  private constructor(
    private readonly request: APIRequestContext,
    private readonly local: string,
    private readonly uid: string,
    private readonly headers: Record<string, string>,
  ) {}

  static async of(request: APIRequestContext, person: string, local: string): Promise<Orders> {
    const data = { email: `${person}@cantina.com`, password: DEMO_PASSWORD, returnSecureToken: true };
    const url = '/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword?key=local';
    const { localId, idToken } = (await (await request.post(url, { data })).json()) as Record<string, string>;
    return new Orders(request, local, localId!, { Authorization: `Bearer ${idToken}` });
  }

  /** Places an order in the current shift; answers its id. */
  async place(nome: string): Promise<string> {
    const id = crypto.randomUUID();
    const cliente = { uid: this.uid, nome };
    const bill = { produtos: [], valor_total: 30, pago: false };
    const data_hora = await this.startOfShift();
    await this.update(id, {
      id,
      tipo: 'Levar',
      status: 'Em cadastro',
      cliente_solicitou: true,
      cliente,
      data_hora,
      ...bill,
    });
    await this.update(id, { status: 'Novo' });
    return id;
  }

  async update(id: string, changes: Data): Promise<void> {
    const name = `${DOCUMENTS}/locais/${this.local}/pedidos/${id}`;
    const updateMask = { fieldPaths: Object.keys(changes) };
    const writes = [{ update: { name, fields: changeFields({}, changes) }, updateMask }];
    const response = await this.request.post(`/v1/${DOCUMENTS}:commit`, { headers: this.headers, data: { writes } });
    expect(response.ok()).toBe(true);
  }

  /** Confirms every order that waits. */
  async confirmAll(): Promise<void> {
    const where = { fieldFilter: { field: { fieldPath: 'status' }, op: 'EQUAL', value: { stringValue: 'Novo' } } };
    for (const { name } of await this.find({ from: [{ collectionId: 'pedidos' }], where })) {
      await this.update(name.split('/').at(-1)!, { status: 'Confirmado' });
    }
  }

  private async startOfShift(): Promise<Date> {
    const orderBy = [{ field: { fieldPath: 'inicio' }, direction: 'DESCENDING' }];
    const [shift] = await this.find({ from: [{ collectionId: 'horarios_caixa' }], orderBy, limit: 1 });
    return new Date(shift!.fields['inicio']!.timestampValue!);
  }

  private async find(structuredQuery: object): Promise<Found[]> {
    const url = `/v1/${DOCUMENTS}/locais/${this.local}:runQuery`;
    const response = await this.request.post(url, { headers: this.headers, data: { structuredQuery } });
    const rows = (await response.json()) as { document?: Found }[];
    return rows.flatMap(({ document }) => document ?? []);
  }
}
