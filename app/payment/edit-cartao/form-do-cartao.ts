import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import type { Usuario } from '../../accounts/usuario';
import { cpfCnpjValido, formatarCpfCnpj } from '../../core/forms/cpf-cnpj';
import type { Cartao, CartaoNovo, TipoCartao } from '../cartao';
import { nomeNoCartao } from './digitar-cartao';

const texto = (inicial: string | null | undefined, regras: ValidatorFn[]) =>
  new FormControl(inicial ?? '', { nonNullable: true, validators: regras });

/** Who the card belongs to. The fields begin with what is known of the customer. */
export function criarFormDoTitular(
  cliente: Pick<Usuario, 'nome' | 'email' | 'cpf' | 'cnpj' | 'celular'> | null | undefined,
) {
  return new FormGroup({
    nomeCompleto: texto(cliente?.nome, []),
    email: texto(cliente?.email, [Validators.email]),
    documento: texto(formatarCpfCnpj(cliente?.cpf || cliente?.cnpj), [exigir(cpfCnpjValido)]),
    contato: texto(cliente?.celular, []),
  });
}

/** Some acquirers want to know who pays; for the others the fields may stay empty. */
export function exigirTitular({ controls }: ReturnType<typeof criarFormDoTitular>, obrigatorio: boolean): void {
  const { nomeCompleto, email, documento, contato } = controls;
  const regra = obrigatorio ? 'addValidators' : 'removeValidators';
  for (const campo of [nomeCompleto, email, documento, contato]) campo[regra](Validators.required);
  nomeCompleto[regra](NOME_COMPLETO);
  for (const campo of [nomeCompleto, email, documento, contato]) campo.updateValueAndValidity();
}

export function criarFormDoCartao(nome: string | null | undefined, cvv: string | null | undefined) {
  const { required } = Validators;
  return new FormGroup({
    numero: texto('', [required, Validators.minLength(17), Validators.maxLength(19)]),
    nomeCartao: texto(nomeNoCartao(nome ?? ''), [required, Validators.minLength(5), Validators.maxLength(28)]),
    vencimento: texto('', [required, Validators.minLength(5), Validators.maxLength(5)]),
    cvv: texto(cvv, [required, Validators.minLength(3), Validators.maxLength(4)]),
  });
}

/** Fills both forms from a card that has to be typed in again; all but its number, which nobody has kept. */
export function preencherComCartao(
  titular: ReturnType<typeof criarFormDoTitular>,
  cartao: ReturnType<typeof criarFormDoCartao>,
  { nomeCompleto, email, contato, doc, nome, dataVencimento }: Cartao,
): void {
  titular.setValue({
    nomeCompleto: nomeCompleto ?? '',
    email: email ?? '',
    contato: contato ?? '',
    documento: formatarCpfCnpj(doc),
  });
  cartao.patchValue({ nomeCartao: nomeNoCartao(nome), vencimento: dataVencimento.replace(/\/..(..)$/, '/$1') });
}

/** The card as it is registered, but for what depends on the acquirer and on the bill. */
export function lerCartao(
  titular: ReturnType<typeof criarFormDoTitular>,
  cartao: ReturnType<typeof criarFormDoCartao>,
  tipo: TipoCartao,
  bandeira: string | undefined,
): Omit<CartaoNovo, 'adquirenteId' | 'enderecoCobranca'> {
  const { nomeCompleto, email, contato, documento } = titular.getRawValue();
  const { nomeCartao, cvv, ...digitado } = cartao.getRawValue();
  const numero = digitado.numero.replace(/\D/g, '');
  return {
    nome: nomeCartao,
    numero,
    tipo,
    bandeira: bandeira === 'mastercard' ? 'master' : bandeira,
    dataVencimento: digitado.vencimento.replace('/', '/20'),
    mascara: `**** ${numero.slice(-4)}`,
    cvv,
    nomeCompleto,
    email,
    contato,
    doc: documento.replace(/\D/g, ''),
  };
}

const NOME_COMPLETO = Validators.minLength(5);

/** What is empty is left to other rules. */
function exigir(valido: (valor: string) => boolean): ValidatorFn {
  return ({ value }) => (!value || valido(value as string) ? null : { invalid: true });
}
