import { DestroyRef, inject, Injectable } from '@angular/core';
import { Aparelho } from '../core/device/aparelho';
import { LoadingService } from '../core/messages/loading.service';
import { MsgService } from '../core/messages/msg.service';
import { ErrorHandlerService } from '../core/reporting/error-handler.service';
import type { Posicao } from './maps/provedor-mapas';
import { PermissionService } from './permission.service';

const OPCOES: PositionOptions = { enableHighAccuracy: true, timeout: 20_000 };

type Preencher = (posicao: Posicao) => Promise<void>;

/** Where the device is: to show places nearby first, and to fill the address in if the person wants that. */
@Injectable()
export class LocalizacaoDoAparelho {
  private readonly aparelho = inject(Aparelho);
  private readonly permissionService = inject(PermissionService);
  private readonly msgService = inject(MsgService);
  private readonly loadingService = inject(LoadingService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  private espera?: number;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.pararDeEsperar());
  }

  /** The position, if the person has allowed it before; nobody is asked for the sake of an order of places. */
  async lerSePermitida(): Promise<Posicao | undefined> {
    try {
      const { state } = await navigator.permissions.query({ name: 'geolocation' });
      return state === 'granted' ? await lerPosicao() : undefined;
    } catch {
      return undefined;
    }
  }

  /** Offers to fill the address in; only in the installed app. */
  async oferecer(preencher: Preencher): Promise<void> {
    if (!this.aparelho.instalado) return;
    try {
      if (!(await this.permitida())) return;
      const pergunta = 'Deseja preencher o endereço com a sua localização atual?';
      if (await this.msgService.perguntar('Atenção', pergunta, { fixa: true })) await this.usar(preencher);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  /** Whoever has said no before is asked once more, with the reason. */
  private async permitida(): Promise<boolean> {
    if (await this.permissionService.isGeolocalizacaoPermitida()) return true;
    const pergunta =
      'Se você permitir acesso à geolocalização, podemos preencher seu endereço automaticamente. Deseja permitir agora?';
    const tentar = await this.msgService.perguntar('Atenção', pergunta, { fixa: true });
    return tentar && this.permissionService.solicitarPermissaoGeolocalizacao();
  }

  private async usar(preencher: Preencher): Promise<void> {
    let desligada = false;
    try {
      await this.loadingService.durante(async () => preencher(await lerPosicao(OPCOES)));
    } catch (erro) {
      desligada = (erro as GeolocationPositionError).code === GeolocationPositionError.POSITION_UNAVAILABLE;
      if (!desligada) this.msgService.exibirToast('Ocorreu um erro. Preencha seu endereço!');
    }
    if (desligada && (await this.msgService.perguntar('GPS desativado', 'Deseja ativar agora?', { fixa: true }))) {
      this.esperar(preencher);
      await this.aparelho.abrirAjustesDeLocalizacao();
    }
  }

  /** Fills the address in as soon as the person has switched the positioning on. */
  private esperar(preencher: Preencher): void {
    this.pararDeEsperar();
    this.espera = navigator.geolocation.watchPosition(
      ({ coords }) => {
        this.pararDeEsperar();
        void preencher({ lat: coords.latitude, lng: coords.longitude });
      },
      () => undefined,
      OPCOES,
    );
  }

  private pararDeEsperar(): void {
    if (this.espera !== undefined) navigator.geolocation.clearWatch(this.espera);
    this.espera = undefined;
  }
}

function lerPosicao(opcoes?: PositionOptions): Promise<Posicao> {
  return new Promise((responder, falhar) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => responder({ lat: coords.latitude, lng: coords.longitude }),
      falhar,
      opcoes,
    ),
  );
}
