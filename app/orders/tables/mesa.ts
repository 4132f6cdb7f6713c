/** A table of the business (`mesas`). Orders name it by its number. */
export interface Mesa {
  id: string;
  numero: number;
  /** It is in use. */
  on: boolean;
}
