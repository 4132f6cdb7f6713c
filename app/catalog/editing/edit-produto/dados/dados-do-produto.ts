import { Component, computed, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { FotosService } from '../../../../core/device/fotos/fotos.service';
import { Campo } from '../../../../core/forms/campo';
import { CampoTextoRico } from '../../../../core/forms/campo-texto-rico';
import { editar, esvaziar } from '../../../../core/forms/edicao';
import { EscolhaFoto } from '../../../../core/forms/escolha-foto';
import { Mascara } from '../../../../core/forms/mascara';
import { NavegacaoService } from '../../../../core/screens/navegacao.service';
import { ProdutoService } from '../../../produto.service';
import { EdicaoDoProduto } from '../edicao-do-produto';

/** What the product is, where it is sold and what it costs. */
@Component({
  selector: 'dados-do-produto',
  imports: [
    Campo,
    CampoTextoRico,
    EscolhaFoto,
    IonButton,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonToggle,
    Mascara,
    ReactiveFormsModule,
  ],
  templateUrl: './dados-do-produto.html',
})
export class DadosDoProduto {
  protected readonly edicao = inject(EdicaoDoProduto);
  private readonly produtoService = inject(ProdutoService);
  private readonly fotosService = inject(FotosService);
  private readonly navegacao = inject(NavegacaoService);
  protected readonly editar = editar;

  protected readonly errosDoNome = {
    required: 'Digite o nome do produto',
    minlength: 'Digite no mínimo 3 caracteres',
    maxlength: 'Digite no máximo 70 caracteres',
  };
  protected readonly vendeNosDoisCanais = computed(() => {
    const { vendaDelivery, vendaConsumo, vendaInterna } = this.edicao.valores();
    return vendaDelivery && vendaConsumo && !vendaInterna;
  });
  /** Tables pay that price also where its switch does not show, and without the switch what only they can have. */
  protected readonly temPrecoConsumo = computed(() => {
    const { vendaDelivery, vendaConsumo, precoDiferenteConsumo } = this.edicao.valores();
    const temOutroPreco = this.edicao.form.controls.precoConsumo.dirty || this.edicao.inicial().precoConsumo;
    return vendaConsumo && (precoDiferenteConsumo || (!vendaDelivery && temOutroPreco));
  });

  /** A new photo gives way to the stored one, which goes at once. */
  protected readonly excluirImg = async (): Promise<void> => {
    const { imagem } = this.edicao.form.controls;
    const guardado = this.edicao.guardado();
    if (!guardado?.imagem || imagem.value !== guardado.imagem) return imagem.reset(guardado?.imagem ?? null);
    await this.fotosService.excluir(() => this.produtoService.excluirImagem(guardado));
  };

  /** What was entered of the product stays meanwhile. */
  protected async cadastrarCategoria(): Promise<void> {
    await this.navegacao.abrir('EditCategoriaPage');
  }

  /** What customers order for delivery is not sold on the premises only. */
  protected alterarVendaDelivery(vende: boolean): void {
    const { vendaDelivery, vendaInterna } = this.edicao.form.controls;
    editar(vendaDelivery, vende);
    if (vende) editar(vendaInterna, false);
  }

  /** Without a price of its own at the table, there is no promotion there either. */
  protected alterouPrecoDiferenteConsumo(): void {
    const { precoDiferenteConsumo, isPromocaoConsumo, ...outros } = this.edicao.form.controls;
    if (precoDiferenteConsumo.value || !isPromocaoConsumo.value) return;
    editar(isPromocaoConsumo, false);
    esvaziar(outros.precoPromocionalConsumo, outros.dataTerminoPromocaoConsumo);
  }
}
