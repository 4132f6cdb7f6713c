import { FormControl, FormGroup, Validators, type ValidatorFn } from '@angular/forms';
import { MSG_PEDIDO_PADRAO } from '../../core/business-document/config-local';
import { numero } from '../../core/dinheiro';
import { criarChave, exigirEnquanto } from '../../core/forms/chave';

/** How the business takes orders, what customers see of them, and how long they are told to wait. */
export function criarFormulario() {
  const [exibeTempoEntrega, minEntrega, maxEntrega] = criarEspera();
  const [exibeTempoRetirar, minRetirar, maxRetirar] = criarEspera();
  return new FormGroup({
    consumir: criarChave(),
    // Customers can fetch their orders unless the business says otherwise.
    retirar: criarChave(true),
    permiteAcrescimoJuros: criarChave(),
    usarTaxaConsumo: criarChave(),
    taxaConsumo: new FormControl<number | null>(null),
    variosLocaisRetirar: criarChave(),
    repetirAlerta: criarChave(),
    exibePedidosEmCadastro: criarChave(),
    exibeMesaPedido: criarChave(),
    qntPessoasPedido: criarChave(),
    qntPessoasProduto: criarChave(),
    observacoesPedido: criarChave(),
    continuarNumeracao: criarChave(),
    numeracaoConsumo: criarChave(),
    valorMinimoVenda: new FormControl<string | number | null>(null),
    ocultarStatusAndamento: criarChave(),
    ocultarStatusEntrega: criarChave(),
    exibeCampoMapsEndereco: criarChave(),
    exibeTempoEntrega,
    minEntrega,
    maxEntrega,
    exibeTempoRetirar,
    minRetirar,
    maxRetirar,
    msgPedidoCliente: new FormControl(MSG_PEDIDO_PADRAO, { nonNullable: true }),
  });
}

/** A switch, and the shortest and the longest time in minutes that it shows to customers. */
function criarEspera() {
  const exibe = criarChave();
  const minimo = criarMinutos(({ value }) => (numero(value) >= 1 ? null : { min: true }));
  const maximo = criarMinutos(({ value }) => (numero(value) > numero(minimo.value) ? null : { min: true }));
  minimo.valueChanges.subscribe(() => maximo.updateValueAndValidity());
  exigirEnquanto(exibe, minimo, maximo);
  return [exibe, minimo, maximo] as const;
}

function criarMinutos(regra: ValidatorFn) {
  return new FormControl<number | null>(null, [Validators.required, regra]);
}
