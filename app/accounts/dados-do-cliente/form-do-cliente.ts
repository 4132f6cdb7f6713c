import { FormControl, FormGroup, Validators, type AbstractControl } from '@angular/forms';
import type { ConfigLocal } from '../../core/business-document/config-local';
import { cpfCnpjValido } from '../../core/forms/cpf-cnpj';
import { exigidoSe } from '../../core/forms/exigido-se';
import { anosCompletos } from '../../core/forms/dates/partes-da-data';
import { nomeCompleto } from '../nome-completo';
import type { Usuario } from '../usuario';

const MAIORIDADE = 18;
const TAMANHO_DO_CPF = 14;

type Config = ConfigLocal | undefined;
export type FormDoCliente = ReturnType<typeof criarFormDoCliente>;
type Valores = FormDoCliente['value'];
type ComNome = Record<string, AbstractControl> & { nome: AbstractControl<string | null> };

/** What a business asks of a new customer. Its settings decide what is required, also when they change meanwhile. */
export function criarFormDoCliente(config: () => Config) {
  return new FormGroup({
    nome: new FormControl<string | null>(null, [Validators.required, Validators.minLength(4)]),
    celular: new FormControl<string | null>(null, [Validators.required, Validators.minLength(14)]),
    cpfCnpj: new FormControl<string | null>(
      null,
      exigidoSe(() => Boolean(config()?.exibeCpfCadastro && config()?.cpfObrigatorio)),
    ),
    dataNascimento: new FormControl<string | null>(
      null,
      exigidoSe(() => Boolean(config()?.venderParaMaior)),
    ),
    dataAniversario: new FormControl<string | null>(null),
  });
}

/** Shows everything that is wrong. The name has to be a full one, which is only said now, not while it is typed. */
export function conferirForm<C extends ComNome>(form: FormGroup<C>): boolean {
  const { nome } = form.controls;
  form.markAllAsTouched();
  for (const controle of Object.values(form.controls)) controle.updateValueAndValidity();
  if (nome.enabled) nome.setErrors(nomeCompleto(nome.value) ? null : { invalid: true });
  return form.valid;
}

export function menorDeIdade({ dataNascimento }: Valores, config: Config, agora: Date): boolean {
  return Boolean(config?.venderParaMaior) && anosCompletos(dataNascimento ?? '', agora) < MAIORIDADE;
}

/** What to tell a customer whose tax number cannot be right; undefined when it can, or when there is none. */
export function recusaDoDocumento({ cpfCnpj }: Valores, config: Config): string | undefined {
  if (!cpfCnpj?.trim() || cpfCnpjValido(cpfCnpj)) return undefined;
  return config?.exibeCnpjCadastro ? 'Digite um CPF ou CNPJ válido.' : 'Digite um CPF válido.';
}

/** The form's fields as the customer's document holds them. */
export function dadosDoForm({ nome, celular, cpfCnpj, dataNascimento, dataAniversario }: Valores): Usuario {
  const documento = cpfCnpj?.trim();
  return {
    nome,
    celular,
    ...(documento && (documento.length > TAMANHO_DO_CPF ? { cnpj: documento } : { cpf: documento })),
    dataNascimento: dataNascimento ?? null,
    dataAniversario: dataAniversario ?? null,
  };
}
