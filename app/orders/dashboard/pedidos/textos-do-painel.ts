import type { TextosDoTurno } from '../../../hours/controle-do-turno';

/** The dashboard speaks of orders, not of a "caixa". */
export const textosDoPainel: TextosDoTurno = {
  abrir: {
    titulo: 'Receber pedidos',
    aviso: 'Deseja abrir agora? Pode ser necessário FECHAR MANUALMENTE.',
    sucesso: 'Aguarde! Vai abrir em instantes!',
    falha: 'Erro ao abrir. Tente novamente ou solicite suporte!',
  },
  fechar: {
    titulo: 'Fechar agora',
    aviso: 'Deseja realmente fechar? Em seguida, não vai aceitar novos pedidos!',
  },
};
