import { inject } from '@angular/core';
import { LocalService } from '../../core/business-document/local.service';
import { MsgService } from '../../core/messages/msg.service';
import { menorDeIdade, recusaDoDocumento, type FormDoCliente } from '../dados-do-cliente/form-do-cliente';

/** Answers whether the business takes such a customer. Whoever it does not take is told why; `menor` is for the young. */
export function aceitarCliente(menor: { titulo: string; texto: string }): (cliente: FormDoCliente['value']) => boolean {
  const localService = inject(LocalService);
  const msgService = inject(MsgService);
  return (cliente) => {
    const { config } = localService;
    const recusa = recusaDoDocumento(cliente, config);
    if (recusa) msgService.exibirToast(recusa);
    else if (menorDeIdade(cliente, config, new Date())) msgService.exibirAlert(menor.titulo, menor.texto);
    else return true;
    return false;
  };
}
