import { inject, Injectable } from '@angular/core';
import { AuthService } from '../../accounts/auth.service';
import type { Local } from '../../core/business-document/local';
import { LocalService } from '../../core/business-document/local.service';
import type { TaxaPorKm } from '../../core/business-document/taxa-por-km';
import { distanciaLegivel } from '../distancia-legivel';
import { numeroLegivel } from '../../core/numero-legivel';
import { LocalizacaoService } from '../localizacao.service';
import { longeDemais } from '../taxa-do-pedido';
import { TaxaService } from '../taxa.service';
import { temTaxaUnica } from '../taxa-unica';
import { EnderecoEmEdicao } from '../campos-endereco/endereco-em-edicao';
import { PreencherEndereco } from '../campos-endereco/preencher-endereco';

/** What speaks against delivering to an address: no way was found, it is too far, or its neighbourhood has no fee. */
export type Recusa = 'semDistancia' | 'longe' | 'semBairro';

interface Excecoes {
  /** Nothing is delivered there. */
  livre: boolean;
  /** Nobody needs to know where it lies. */
  semMapa: boolean;
}

/** Checks the address on the screen against the area in which the business delivers. */
@Injectable()
export class AreaDeEntrega {
  private readonly localService = inject(LocalService);
  private readonly localizacaoService = inject(LocalizacaoService);
  private readonly taxaService = inject(TaxaService);
  private readonly authService = inject(AuthService);
  private readonly emEdicao = inject(EnderecoEmEdicao);
  private readonly preencher = inject(PreencherEndereco);

  private distancia?: number;

  /** No address is refused then. */
  taxaUnica(): boolean {
    return temTaxaUnica(this.local);
  }

  async recusar({ livre, semMapa }: Excecoes): Promise<Recusa | undefined> {
    const { taxaPorKm, config } = this.local;
    const todos = livre || this.taxaUnica() || Boolean(config?.permitePedidoSemBairroOuKm);
    if (taxaPorKm?.isTaxaPorKm && !semMapa) {
      // The fee will be that of the distance, so the address has to lie somewhere.
      const localizado = this.emEdicao.localizacaoVale || (await this.preencher.localizar());
      if (!localizado && !this.taxaUnica()) return 'semDistancia';
    }
    if (todos) return undefined;
    if (taxaPorKm?.isTaxaPorKm) return this.recusarPelaDistancia(taxaPorKm);
    return (await this.taxaService.buscarTaxaPorBairro(this.emEdicao.ler())) ? undefined : 'semBairro';
  }

  /** What the person is told; the staff may accept an address that is too far. */
  explicar(recusa: Recusa): { titulo: string; texto: string; aceitavel: boolean } {
    const titulo = 'Aviso sobre o endereço';
    const maximo = this.local.taxaPorKm?.distanciaMax;
    if (recusa === 'semDistancia') {
      const texto = 'Não conseguimos verificar a distância para entrega. Tente novamente ou entre em contato conosco!';
      return { titulo: 'Não foi possível salvar', texto, aceitavel: false };
    }
    if (recusa === 'semBairro') {
      const retirar = this.localService.podeRetirar() ? ' ou retirar em nossa loja.' : '.';
      const texto = `Infelizmente não fazemos entrega no seu bairro. Você pode tentar outro endereço${retirar}`;
      return { titulo, texto, aceitavel: false };
    }
    if (this.authService.isEquipe()) {
      const km = distanciaLegivel(this.distancia!);
      const texto = `O endereço selecionado não atende a condição de entrega. Distância: ${km}km. Deseja salvá-lo mesmo assim?`;
      return { titulo, texto, aceitavel: true };
    }
    const texto = `Infelizmente não fazemos entrega no seu endereço. Atendemos até ${numeroLegivel(maximo!)}km de distância.`;
    return { titulo, texto, aceitavel: false };
  }

  /** The largest distance itself is still served. */
  private async recusarPelaDistancia(taxaPorKm: TaxaPorKm): Promise<Recusa | undefined> {
    const { latitude, longitude } = this.local.endereco ?? {};
    const destino = this.emEdicao.posicao();
    this.distancia = await this.localizacaoService.calcularDistancia(
      latitude,
      longitude,
      destino?.latitude,
      destino?.longitude,
    );
    if (!this.distancia) return 'semDistancia';
    return longeDemais(this.distancia, taxaPorKm) ? 'longe' : undefined;
  }

  private get local(): Local {
    return this.localService.local!;
  }
}
