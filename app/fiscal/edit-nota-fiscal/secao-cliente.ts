/*
 * Fills the recipient of the shared `NotaEmEdicao`, from a suggested customer, from an address
 * search or from typing. For deliveries priced by distance it also looks up the coordinates of a
 * typed address. Both searches run asynchronously, so their answers may arrive after the fields
 * have changed; failures are reported and not thrown on to the template.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { map } from 'rxjs';
import type { Endereco } from '../../core/business-document/endereco';
import { avisarFalha } from '../../core/data/avisar-falha';
import { Campo } from '../../core/forms/campo';
import { Mascara } from '../../core/forms/mascara';
import { ErrorHandlerService } from '../../core/reporting/error-handler.service';
import { CamposInscricaoEstadual } from '../../customers/campos-inscricao-estadual';
import { clienteConhecido } from '../../customers/cliente-conhecido';
import { ClienteService } from '../../customers/cliente.service';
import { SugestoesAoDigitar, type Sugestoes } from '../../customers/pesquisa-cliente/sugestoes-ao-digitar';
import { AcharEndereco } from '../../delivery/achar-endereco.service';
import { BuscaEndereco } from '../../delivery/busca-endereco/busca-endereco';
import { lerEndereco } from '../../delivery/busca-endereco/texto-da-busca';
import { LocalizacaoService } from '../../delivery/localizacao.service';
import { NotaEmEdicao } from './nota-em-edicao';

/** For whom the receipt is: somebody of the register, or who is typed in. */
@Component({
  selector: 'cliente-da-nota',
  imports: [BuscaEndereco, CamposInscricaoEstadual, Campo, IonInput, Mascara, ReactiveFormsModule, SugestoesAoDigitar],
  templateUrl: './secao-cliente.html',
  styleUrl: './secao.scss',
})
export class SecaoCliente {
  protected readonly edicao = inject(NotaEmEdicao);
  protected readonly acharEndereco = inject(AcharEndereco);
  /**
   * The function that reads the text of a search, not the method of the same name in `edicao`,
   * which reads the form.
   */
  protected readonly lerEndereco = lerEndereco;
  private readonly localizacaoService = inject(LocalizacaoService);
  private readonly errorHandlerService = inject(ErrorHandlerService);

  /** The receipt goes to the address of whoever is chosen, so nobody is suggested who has only typed her name or number. */
  private readonly clientes = toSignal(
    inject(ClienteService).clientes$.pipe(
      map((clientes) => clientes.filter(clienteConhecido)),
      avisarFalha(),
    ),
    { initialValue: [] },
  );
  protected readonly sugestoes: Sugestoes = {
    clientes: this.clientes,
    atual: this.edicao.cliente,
    completo: true,
    escolher: (cliente) => this.edicao.escolherCliente(cliente),
  };
  /**
   * The number of the newest search; `usarAchado` compares its own with it.
   */
  private ultimaBusca = 0;

  /** Where delivery is priced by distance, the customer's place on the map has to be that of his door. */
  protected async localizar(): Promise<void> {
    const digitado = this.edicao.lerEndereco();
    const porKm = this.edicao.local()?.taxaPorKm?.isTaxaPorKm;
    // Coordinates that are already known are not looked up again. When the address no longer
    // matches the remembered one, `edicao.lerEndereco` has set them to null, and the search runs.
    if (!porKm || !this.edicao.isEntrega() || !digitado.numero || digitado.latitude) return;
    try {
      const resposta = await this.localizacaoService.buscarLatLongPorEndereco(digitado);
      const { lat, lng } = resposta?.results?.[0]?.geometry?.location ?? {};
      // Stores the address as it was when the search began. If the fields have moved on to another
      // place meanwhile, `lerEndereco` finds the difference and drops these coordinates.
      if (lat && lng) this.edicao.situar({ ...digitado, latitude: lat, longitude: lng });
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }

  /** Of several searches the last one decides. */
  protected async usarAchado(busca: Promise<Endereco | undefined>): Promise<void> {
    // Taken before waiting. If search 1 answers after search 2 has begun, 1 is not 2 and its
    // address is ignored, even when search 2 finds nothing.
    const vez = ++this.ultimaBusca;
    try {
      const endereco = await busca;
      if (endereco && vez === this.ultimaBusca) this.edicao.usarEndereco(endereco);
    } catch (erro) {
      this.errorHandlerService.registrarErro(erro);
    }
  }
}
