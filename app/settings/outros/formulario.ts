import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Segmento } from '../../core/business-document/config-local';
import { criarChave, exigirEnquanto } from '../../core/forms/chave';

/** What a business is and how its menu looks. */
export function criarFormulario() {
  const form = new FormGroup({
    segmento: new FormControl<Segmento | null>(null, Validators.required),
    exibeBemVindo: criarChave(),
    timezone: new FormControl('America/Sao_Paulo', { nonNullable: true }),
    layoutInicial: new FormControl<number | null>(null, Validators.required),
    layoutProdutos: new FormControl(1, { nonNullable: true, validators: Validators.required }),
    corPrincipal: criarCor(),
    corSecundaria: criarCor(),
    destacarProdutos: criarChave(),
    nomeDestacarCardapio: new FormControl<string | null>(null, [Validators.minLength(3), Validators.maxLength(50)]),
    barraDestaqueProdutos: criarChave(),
    destaqueCorCategoria: criarChave(),
    corCategoriaHome: criarCor(),
    corTextoCategoriaHome: criarCor(),
    ocultarNomeCategoria: criarChave(),
    exibeCapa: criarChave(),
    exibeLogoCapa: criarChave(),
    /** The stored picture, or a new one that is still to be stored. */
    imagemCapa: new FormControl<string | null>(null),
  });
  const { destacarProdutos, nomeDestacarCardapio, layoutInicial, layoutProdutos } = form.controls;
  exigirEnquanto(destacarProdutos, nomeDestacarCardapio);
  // The menu in one list has a look of its own.
  layoutInicial.valueChanges.subscribe((layout) => (layout === 3 ? layoutProdutos.disable() : layoutProdutos.enable()));
  return form;
}

function criarCor() {
  return new FormControl<string | null>(null);
}
