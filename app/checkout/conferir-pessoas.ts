const MAXIMO = 80;

/** What is wrong with the number of people for whom something is ordered. */
export function conferirPessoas(quantas: number | null | undefined): 'required' | 'min' | 'max' | undefined {
  if (quantas === null || quantas === undefined) return 'required';
  if (quantas < 1 || !Number.isInteger(quantas)) return 'min';
  return quantas > MAXIMO ? 'max' : undefined;
}
