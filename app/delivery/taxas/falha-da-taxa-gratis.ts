import { ErroHttp } from '../../core/data/http';

/** What the back end says about its refusal, or a text of our own when it says nothing. */
export function falhaDaTaxaGratis(erro: unknown): string {
  const corpo = erro instanceof ErroHttp ? erro.corpo : undefined;
  if (typeof corpo === 'object' && corpo !== null) {
    return 'msg' in corpo && typeof corpo.msg === 'string' ? corpo.msg : JSON.stringify(corpo);
  }
  return typeof corpo === 'string' && corpo ? corpo : 'Falha ao atualizar as taxas de entrega.';
}
