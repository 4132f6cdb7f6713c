import { computed, signal, type Signal } from '@angular/core';
import { TipoImpressao, type Impressora } from '../impressao';
import { impressorasPara } from '../impressoras-do-aparelho';

/** What this device prints on a printer. */
interface Escolha {
  /** Chosen at all. */
  select: boolean;
  /** Its tasks, where fiscal receipts are issued. */
  pedidos: boolean;
  nf: boolean;
}

export interface ImpressoraNaTela extends Impressora, Escolha {
  simples: boolean;
}

/** The printers of the business, and what the person has changed about them but not saved yet. */
export class EscolhaDeImpressoras {
  readonly linhas: Signal<ImpressoraNaTela[] | undefined>;
  /** Those on which orders are printed. */
  readonly escolhidas: Signal<ImpressoraNaTela[]>;
  readonly mudou = computed(() => this.mudancas().size > 0);

  private readonly mudancas = signal<ReadonlyMap<string, Partial<ImpressoraNaTela>>>(new Map());
  private readonly pedidos = impressorasPara();
  private readonly notasFiscais = impressorasPara(TipoImpressao.nfce);

  constructor(
    impressoras: Signal<Impressora[] | undefined>,
    private readonly emiteNotas: Signal<boolean>,
  ) {
    this.linhas = computed(() =>
      impressoras()?.map((impressora) => ({
        ...impressora,
        simples: Boolean(impressora.simples),
        ...this.guardada(impressora),
        ...this.mudancas().get(impressora.id),
      })),
    );
    this.escolhidas = computed(() =>
      (this.linhas() ?? []).filter(({ select, pedidos }) => (emiteNotas() ? pedidos : select)),
    );
  }

  /** Where fiscal receipts are issued, a chosen printer is left by its tasks. */
  escolher({ id, select }: ImpressoraNaTela): void {
    if (!this.emiteNotas()) this.mudar(id, { select: !select });
    else if (!select) this.mudar(id, { select: true, pedidos: true, nf: true, simples: false });
  }

  alternarPedidos({ id, pedidos, nf }: ImpressoraNaTela): void {
    this.mudar(id, { pedidos: !pedidos, select: !pedidos || nf });
  }

  alternarNotasFiscais({ id, pedidos, nf }: ImpressoraNaTela): void {
    this.mudar(id, { nf: !nf, select: !nf || pedidos });
  }

  alternarCozinha({ id, simples }: ImpressoraNaTela): void {
    this.mudar(id, { simples: !simples });
  }

  /** Those whose use in the kitchen the person has changed. */
  comCozinhaAlterada(): ImpressoraNaTela[] {
    return (this.linhas() ?? []).filter(({ id }) => this.mudancas().get(id)?.simples !== undefined);
  }

  private guardada({ id }: Impressora): Escolha {
    const pedidos = this.pedidos.includes(id);
    if (!this.emiteNotas()) return { select: pedidos, pedidos: false, nf: false };
    const nf = this.notasFiscais.includes(id);
    return { select: pedidos || nf, pedidos, nf };
  }

  private mudar(id: string, mudanca: Partial<ImpressoraNaTela>): void {
    this.mudancas.update((mudancas) => new Map(mudancas).set(id, { ...mudancas.get(id), ...mudanca }));
  }
}
