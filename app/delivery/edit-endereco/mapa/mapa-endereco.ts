import {
  afterRenderEffect,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { ErrorHandlerService } from '../../../core/reporting/error-handler.service';
import { MapasService } from '../../maps/mapas.service';
import type { MapaDesenhado, Posicao } from '../../maps/provedor-mapas';
import type { PosicaoDoEndereco } from '../../campos-endereco/endereco-em-edicao';

/** Shows where the address lies. Moving the marker says that it lies elsewhere. */
@Component({
  selector: 'mapa-endereco',
  template: '<div #mapa id="map"></div>',
  styleUrl: './mapa-endereco.scss',
  // The map component makes its own elements.
  encapsulation: ViewEncapsulation.None,
})
export class MapaEndereco {
  readonly posicao = input.required<PosicaoDoEndereco>();
  readonly mover = output<Posicao>();

  private readonly mapas = inject(MapasService);
  private readonly errorHandlerService = inject(ErrorHandlerService);
  private readonly elemento = viewChild.required<ElementRef<HTMLElement>>('mapa');

  private desenho?: Promise<MapaDesenhado>;

  constructor() {
    afterRenderEffect(() => {
      const { latitude: lat, longitude: lng } = this.posicao();
      void this.mostrar({ lat, lng });
    });
    inject(DestroyRef).onDestroy(() => void this.desenho?.then((mapa) => mapa.fechar()).catch(() => undefined));
  }

  /** An address can be entered without a map, so a map that does not come only leaves its place empty. */
  private async mostrar(posicao: Posicao): Promise<void> {
    try {
      this.desenho ??= this.desenhar(posicao);
      (await this.desenho).centralizar(posicao);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  private async desenhar(posicao: Posicao): Promise<MapaDesenhado> {
    const mapas = await this.mapas.abrir();
    return mapas.desenhar(this.elemento().nativeElement, posicao, (nova) => this.mover.emit(nova));
  }
}
