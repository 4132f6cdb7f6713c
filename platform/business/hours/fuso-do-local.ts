import type { Local } from '../../../app/core/business-document/local';
import type { Documents } from '../frame/documents';

/** By whose days and hours a business goes. Without one, its app and the server go by the usual one. */
export function fusoDoLocal(documents: Documents, local: string): string | undefined {
  return documents.get<Local>(`locais/${local}`)?.timezone;
}
