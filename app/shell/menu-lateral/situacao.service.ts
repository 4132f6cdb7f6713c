/*
 * Gathers the streams of the account and the business, along with facts about the device, into
 * signals that the menu can read. The account stream is first reduced to one object per emission;
 * person, staff flag and shop are derived from the signals, and a last computed joins everything
 * into one situation. Nothing is written back to the services here.
 */
import { computed, Injectable, signal, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { ehEquipe } from '../../accounts/acesso';
import { AuthService } from '../../accounts/auth.service';
import { CategoriaService } from '../../catalog/categoria.service';
import { LocalService } from '../../core/business-document/local.service';
import { Aparelho } from '../../core/device/aparelho';
import { CaixaService } from '../../hours/caixa.service';
import { recebePedidos } from '../../hours/horario';
import { sistemaDoAparelho } from '../../core/device/sistema-do-aparelho';
import { lojaDoAparelho } from '../loja-do-aparelho';
import type { Secao } from '../menu-da-equipe';
import type { Situacao } from '../menu-do-cliente';
import { VisitaService } from '../visita.service';

/** What all parts of the side menu go by: who opens it, and what there is for that person. */
@Injectable({ providedIn: 'root' })
export class SituacaoService {
  readonly local;
  readonly usuario;
  readonly equipe;
  readonly loja;
  /** Undefined until business and person are known. */
  readonly atual: Signal<Situacao | undefined>;
  /** The section whose pages show, one at a time. */
  readonly secaoAberta = signal<Secao | undefined>(undefined);

  constructor(
    authService: AuthService,
    localService: LocalService,
    caixaService: CaixaService,
    categoriaService: CategoriaService,
    visitaService: VisitaService,
    { instalado }: Aparelho,
  ) {
    // The uid and the name are read at the moment the user stream emits, so a change in them
    // without an emission goes unseen here.
    const conta = toSignal(
      authService.usuario$.pipe(
        map((usuario) => ({
          usuario,
          uid: authService.uid,
          anonimo: authService.isAnonimo(),
          contaComDono: Boolean(authService.nome || authService.phone || authService.email),
        })),
      ),
    );
    const locais = toSignal(localService.locais$);
    const temPromocoes = toSignal(categoriaService.exibePromocoes, { initialValue: false });

    this.local = toSignal(localService.local$);
    this.usuario = computed(() => conta()?.usuario);
    this.equipe = computed(() => ehEquipe(this.usuario()));
    // Read once, as the system does not change while the page lives; only the business can alter
    // the shop.
    const sistema = sistemaDoAparelho(navigator.userAgent, navigator.maxTouchPoints);
    this.loja = computed(() => lojaDoAparelho(this.local() ?? {}, sistema));
    this.atual = computed(() => {
      const [local, pessoa] = [this.local(), conta()];
      // The test is on the wrapping object, not on the user in it: once the stream has emitted,
      // even an absent user counts as known.
      if (!local || !pessoa) return undefined;
      return {
        ...pessoa,
        local,
        temCadastro: localService.possuiCadastroCliente,
        variasUnidades: (locais()?.length ?? 0) > 1,
        recebePedidos: recebePedidos(caixaService.horario),
        temPromocoes: temPromocoes(),
        repetePedido: Boolean(visitaService.ultimoPedido()),
        instalado,
        temLoja: Boolean(this.loja()),
      };
    });
  }
}
