/** The screens that only the staff opens, each loaded when it first is. */
export const telasDaEquipe = {
  // The arrow function is what delays the loading: import() runs when the entry is called. A bare
  // import() here would fetch every screen as soon as this object is created.
  AbrirFecharCaixaPage: () =>
    import('./finance/abrir-fechar-caixa/abrir-fechar-caixa.page').then((m) => m.AbrirFecharCaixaPage),
  // import() resolves to the whole module, so then() picks the class out of it. If the class is
  // renamed, the compiler reports the name after "m." but leaves the key as it is.
  AdicionarItemOpcoesPage: () =>
    import('./catalog/editing/options/adicionar-item-opcoes/adicionar-item-opcoes.page').then(
      (m) => m.AdicionarItemOpcoesPage,
    ),
  AdicionarOpcaoProdutosPage: () =>
    import('./catalog/editing/options/adicionar-opcao-produtos/adicionar-opcao-produtos.page').then(
      (m) => m.AdicionarOpcaoProdutosPage,
    ),
  // Calling an entry twice does not load the module twice, since the runtime keeps a module that
  // it has loaded. A failed load rejects the promise, and nothing here catches it: that falls to
  // the caller.
  AlertaCaixaPage: () => import('./finance/alerta-caixa/alerta-caixa.page').then((m) => m.AlertaCaixaPage),
  // The path is written out in full so that the bundler can see it and split the screen into its
  // own chunk. A path put together from the key at run time would hide that.
  AlteracaoInsumosLotePage: () =>
    import('./stock/alteracao-insumos-lote/alteracao-insumos-lote.page').then((m) => m.AlteracaoInsumosLotePage),
  AlterarPrecoItemPage: () =>
    import('./catalog/editing/options/alterar-preco-item/alterar-preco-item.page').then((m) => m.AlterarPrecoItemPage),
  // The messaging screens sit under loyalty, not under settings; WhatsappConfigPage comes from the
  // same folder.
  BotWhatsappPage: () => import('./loyalty/whatsapp/bot-whatsapp/bot-whatsapp.page').then((m) => m.BotWhatsappPage),
  // Three keys begin with Categorias, each from another area: expenses from finance, supplies from
  // stock, and plain CategoriasPage from the menu editor. A mixed-up key still compiles and opens
  // the wrong list.
  CategoriasDespesaPage: () =>
    import('./finance/categorias-despesa/categorias-despesa.page').then((m) => m.CategoriasDespesaPage),
  CategoriasInsumoPage: () =>
    import('./stock/categorias-insumo/categorias-insumo.page').then((m) => m.CategoriasInsumoPage),
  CategoriasPage: () => import('./catalog/editing/categorias/categorias.page').then((m) => m.CategoriasPage),
  ChatsPage: () => import('./history/chats/chats.page').then((m) => m.ChatsPage),
  ClientesPage: () => import('./customers/clientes/clientes.page').then((m) => m.ClientesPage),
  CmvPage: () => import('./stock/cmv/cmv.page').then((m) => m.CmvPage),
  // Printing and fiscal settings per category are two screens from two folders, although their
  // names differ in one word.
  ConfigImpressoraCategoriaPage: () =>
    import('./printing/config-impressora-categoria/config-impressora-categoria.page').then(
      (m) => m.ConfigImpressoraCategoriaPage,
    ),
  ConfigNfceCategoriaPage: () =>
    import('./fiscal/config-nfce-categoria/config-nfce-categoria.page').then((m) => m.ConfigNfceCategoriaPage),
  ConfiguracoesPage: () => import('./settings/configuracoes/configuracoes.page').then((m) => m.ConfiguracoesPage),
  CuponsDescontoPage: () =>
    import('./customers/cupons-desconto/cupons-desconto.page').then((m) => m.CuponsDescontoPage),
  CurvaAbcPage: () => import('./stock/curva-abc/curva-abc.page').then((m) => m.CurvaAbcPage),
  DadosNegocioPage: () => import('./reports/dados-negocio/dados-negocio.page').then((m) => m.DadosNegocioPage),
  DespesasPage: () => import('./finance/despesas/despesas.page').then((m) => m.DespesasPage),
  // DetailCieloPage and DetailPagarMePage each have an Edit partner in payment/setup.
  // DetailPagamentoOnlinePage has none of the same name, and EditMercadoPagoPage has no Detail
  // one.
  DetailCieloPage: () => import('./payment/setup/detail-cielo/detail-cielo.page').then((m) => m.DetailCieloPage),
  DetailClientePage: () => import('./customers/detail-cliente/detail-cliente.page').then((m) => m.DetailClientePage),
  DetailCupomPage: () => import('./customers/detail-cupom/detail-cupom.page').then((m) => m.DetailCupomPage),
  DetailEntregasPage: () => import('./reports/detail-entregas/detail-entregas.page').then((m) => m.DetailEntregasPage),
  DetailFidelidadePage: () =>
    import('./loyalty/detail-fidelidade/detail-fidelidade.page').then((m) => m.DetailFidelidadePage),
  // The company messages have four entries, with the prefixes Detail, Edit, Escolha and List, all
  // from loyalty/messages.
  DetailMensagemEmpresaPage: () =>
    import('./loyalty/messages/detail-mensagem-empresa/detail-mensagem-empresa.page').then(
      (m) => m.DetailMensagemEmpresaPage,
    ),
  DetailPagamentoOnlinePage: () =>
    import('./payment/setup/detail-pagamento-online/detail-pagamento-online.page').then(
      (m) => m.DetailPagamentoOnlinePage,
    ),
  DetailPagarMePage: () =>
    import('./payment/setup/detail-pagar-me/detail-pagar-me.page').then((m) => m.DetailPagarMePage),
  // This one belongs to the tables, under orders/tables, while its closing screen
  // FinalizaPedidoConsumoPage lies under orders/closing.
  DetailPedidoConsumoPage: () =>
    import('./orders/tables/detail-pedido-consumo/detail-pedido-consumo.page').then((m) => m.DetailPedidoConsumoPage),
  DetailRelatorioPage: () =>
    import('./reports/detail-relatorio/detail-relatorio.page').then((m) => m.DetailRelatorioPage),
  DetalhesHistoricoPage: () =>
    import('./stock/detalhes-historico/detalhes-historico.page').then((m) => m.DetalhesHistoricoPage),
  DiaFluxoCaixaPage: () => import('./finance/dia-fluxo-caixa/dia-fluxo-caixa.page').then((m) => m.DiaFluxoCaixaPage),
  // The order is not strictly alphabetical from here on: two more Detalhes and Detail entries
  // follow. It has no effect, as an entry is reached by its key, but look through the neighbours
  // before adding one. A repeated key in this literal is a compile error.
  DreFinanceiroPage: () => import('./finance/dre-financeiro/dre-financeiro.page').then((m) => m.DreFinanceiroPage),
  DetalhesInsumoPage: () => import('./stock/detalhes-insumo/detalhes-insumo.page').then((m) => m.DetalhesInsumoPage),
  DetailUtilizacaoCupomPage: () =>
    import('./customers/detail-utilizacao-cupom/detail-utilizacao-cupom.page').then((m) => m.DetailUtilizacaoCupomPage),
  // Screens named after the caixa are split between two areas. Those that edit its hours or pause
  // it come from hours, while opening, closing and entries come from finance.
  EditCaixaHorarioPage: () =>
    import('./hours/edit-caixa-horario/edit-caixa-horario.page').then((m) => m.EditCaixaHorarioPage),
  EditCaixaPage: () => import('./hours/edit-caixa/edit-caixa.page').then((m) => m.EditCaixaPage),
  EditCategoriaDespesaPage: () =>
    import('./finance/edit-categoria-despesa/edit-categoria-despesa.page').then((m) => m.EditCategoriaDespesaPage),
  EditCategoriaInsumoPage: () =>
    import('./stock/edit-categoria-insumo/edit-categoria-insumo.page').then((m) => m.EditCategoriaInsumoPage),
  // As with the lists, the plain name is the menu category; those for expenses and supplies carry
  // the extra word.
  EditCategoriaPage: () =>
    import('./catalog/editing/edit-categoria/edit-categoria.page').then((m) => m.EditCategoriaPage),
  EditCieloPage: () => import('./payment/setup/edit-cielo/edit-cielo.page').then((m) => m.EditCieloPage),
  EditClientePage: () => import('./customers/edit-cliente/edit-cliente.page').then((m) => m.EditClientePage),
  EditDescontoPage: () => import('./customers/edit-desconto/edit-desconto.page').then((m) => m.EditDescontoPage),
  EditDespesaPage: () => import('./finance/edit-despesa/edit-despesa.page').then((m) => m.EditDespesaPage),
  // The singular edits one pickup address and the plural EnderecosRetirarPage is the list, both
  // under delivery.
  EditEnderecoRetirarPage: () =>
    import('./delivery/edit-endereco-retirar/edit-endereco-retirar.page').then((m) => m.EditEnderecoRetirarPage),
  EditEntregadorPage: () =>
    import('./orders/deliverers/edit-entregador/edit-entregador.page').then((m) => m.EditEntregadorPage),
  EditFidelidadePage: () => import('./loyalty/edit-fidelidade/edit-fidelidade.page').then((m) => m.EditFidelidadePage),
  EditFornecedorPage: () => import('./finance/edit-fornecedor/edit-fornecedor.page').then((m) => m.EditFornecedorPage),
  EditFuncionamentoPage: () =>
    import('./hours/edit-funcionamento/edit-funcionamento.page').then((m) => m.EditFuncionamentoPage),
  // Four keys here begin with EditHorario or EditFuncionamento, and all load from hours.
  // EditHorarioVendaPage is among them although it concerns selling, so do not look for it under
  // catalog.
  EditHorarioPage: () => import('./hours/edit-horario/edit-horario.page').then((m) => m.EditHorarioPage),
  EditHorarioTerminoPage: () =>
    import('./hours/edit-horario-termino/edit-horario-termino.page').then((m) => m.EditHorarioTerminoPage),
  EditHorarioVendaPage: () =>
    import('./hours/edit-horario-venda/edit-horario-venda.page').then((m) => m.EditHorarioVendaPage),
  EditIngredientePage: () =>
    import('./catalog/editing/edit-ingrediente/edit-ingrediente.page').then((m) => m.EditIngredientePage),
  EditInsumoPage: () => import('./stock/edit-insumo/edit-insumo.page').then((m) => m.EditInsumoPage),
  // Kept apart from EditInsumoPage, which edits a single supply; ImportarXmlPage in the same stock
  // folder is its companion by name.
  EditInsumosXmlPage: () => import('./stock/edit-insumos-xml/edit-insumos-xml.page').then((m) => m.EditInsumosXmlPage),
  EditItemOpcaoPage: () =>
    import('./catalog/editing/options/edit-item-opcao/edit-item-opcao.page').then((m) => m.EditItemOpcaoPage),
  EditMensagemEmpresaPage: () =>
    import('./loyalty/messages/edit-mensagem-empresa/edit-mensagem-empresa.page').then(
      (m) => m.EditMensagemEmpresaPage,
    ),
  EditMercadoPagoPage: () =>
    import('./payment/setup/edit-mercado-pago/edit-mercado-pago.page').then((m) => m.EditMercadoPagoPage),
  EditNegocioPage: () => import('./business/profile/edit-negocio/edit-negocio.page').then((m) => m.EditNegocioPage),
  EditNotaFiscalPage: () => import('./fiscal/edit-nota-fiscal/edit-nota-fiscal.page').then((m) => m.EditNotaFiscalPage),
  EditOpcoesProdutoPage: () =>
    import('./catalog/editing/options/edit-opcoes-produto/edit-opcoes-produto.page').then(
      (m) => m.EditOpcoesProdutoPage,
    ),
  EditPagarMePage: () => import('./payment/setup/edit-pagar-me/edit-pagar-me.page').then((m) => m.EditPagarMePage),
  // Orders are edited from the counter folder, together with EscolhaProdutoPage and
  // TipoPedidoPage.
  EditPedidoPage: () => import('./orders/counter/edit-pedido/edit-pedido.page').then((m) => m.EditPedidoPage),
  EditProdutoPage: () => import('./catalog/editing/edit-produto/edit-produto.page').then((m) => m.EditProdutoPage),
  EditReceitaPage: () => import('./finance/edit-receita/edit-receita.page').then((m) => m.EditReceitaPage),
  EditTaxasEntregaPage: () =>
    import('./delivery/edit-taxas-entrega/edit-taxas-entrega.page').then((m) => m.EditTaxasEntregaPage),
  EditUsuarioPage: () => import('./business/staff/edit-usuario/edit-usuario.page').then((m) => m.EditUsuarioPage),
  EnderecosRetirarPage: () =>
    import('./delivery/enderecos-retirar/enderecos-retirar.page').then((m) => m.EnderecosRetirarPage),
  EntregadoresPage: () => import('./orders/deliverers/entregadores/entregadores.page').then((m) => m.EntregadoresPage),
  // Both Escolha and Escolher occur as prefixes, with no rule that tells them apart, so copy a key
  // exactly instead of guessing it.
  EscolhaConfiguracaoPage: () =>
    import('./settings/escolha-configuracao/escolha-configuracao.page').then((m) => m.EscolhaConfiguracaoPage),
  EscolhaHorariosProdutoPage: () =>
    import('./catalog/editing/escolha-horarios-produto/escolha-horarios-produto.page').then(
      (m) => m.EscolhaHorariosProdutoPage,
    ),
  EscolhaIngredientePage: () =>
    import('./catalog/editing/escolha-ingrediente/escolha-ingrediente.page').then((m) => m.EscolhaIngredientePage),
  EscolhaMensagemEmpresaPage: () =>
    import('./loyalty/messages/escolha-mensagem-empresa/escolha-mensagem-empresa.page').then(
      (m) => m.EscolhaMensagemEmpresaPage,
    ),
  EscolhaOpcoesPage: () =>
    import('./catalog/editing/escolha-opcoes/escolha-opcoes.page').then((m) => m.EscolhaOpcoesPage),
  // Comes from the order counter, unlike its neighbours EscolhaOpcoesPage and
  // EscolhaIngredientePage, which belong to the menu editor.
  EscolhaProdutoPage: () =>
    import('./orders/counter/escolha-produto/escolha-produto.page').then((m) => m.EscolhaProdutoPage),
  // One letter separates this key from EscolherInsumosPage. Both exist, so the compiler cannot
  // notice when one is written for the other.
  EscolherInsumoPage: () => import('./stock/escolher-insumo/escolher-insumo.page').then((m) => m.EscolherInsumoPage),
  EscolherInsumosPage: () =>
    import('./stock/escolher-insumos/escolher-insumos.page').then((m) => m.EscolherInsumosPage),
  // Global items belong to the options of the menu, while the similar EscolherItensInsumoPage
  // belongs to stock.
  EscolherItensGlobaisPage: () =>
    import('./catalog/editing/options/escolher-itens-globais/escolher-itens-globais.page').then(
      (m) => m.EscolherItensGlobaisPage,
    ),
  EscolherItensInsumoPage: () =>
    import('./stock/escolher-itens-insumo/escolher-itens-insumo.page').then((m) => m.EscolherItensInsumoPage),
  // Two screens choose products: this one for the loyalty programme, EscolherProdutosInsumoPage
  // for a supply.
  EscolherProdutosFidelidadePage: () =>
    import('./loyalty/escolher-produtos-fidelidade/escolher-produtos-fidelidade.page').then(
      (m) => m.EscolherProdutosFidelidadePage,
    ),
  EscolherProdutosInsumoPage: () =>
    import('./stock/escolher-produtos-insumo/escolher-produtos-insumo.page').then((m) => m.EscolherProdutosInsumoPage),
  EstoqueConfigPage: () => import('./stock/estoque-config/estoque-config.page').then((m) => m.EstoqueConfigPage),
  FichaTecnicaPage: () => import('./stock/ficha-tecnica/ficha-tecnica.page').then((m) => m.FichaTecnicaPage),
  // The filter screens live beside what they filter: ratings in history, customers and products in
  // reports, orders in the dashboard.
  FiltroAvaliacaoPage: () =>
    import('./history/filtro-avaliacao/filtro-avaliacao.page').then((m) => m.FiltroAvaliacaoPage),
  FiltroClientePage: () => import('./reports/filtro-cliente/filtro-cliente.page').then((m) => m.FiltroClientePage),
  FiltroPedidoPage: () => import('./orders/dashboard/filtro-pedido/filtro-pedido.page').then((m) => m.FiltroPedidoPage),
  FiltroProdutoPage: () => import('./reports/filtro-produto/filtro-produto.page').then((m) => m.FiltroProdutoPage),
  // The closing of an order is spread over three entries of orders/closing: this one,
  // FinalizaPedidoPage and FormaPagamentoPedidoPage.
  FinalizaPedidoConsumoPage: () =>
    import('./orders/closing/finaliza-pedido-consumo/finaliza-pedido-consumo.page').then(
      (m) => m.FinalizaPedidoConsumoPage,
    ),
  FinalizaPedidoPage: () =>
    import('./orders/closing/finaliza-pedido/finaliza-pedido.page').then((m) => m.FinalizaPedidoPage),
  FinanceiroConfigPage: () =>
    import('./finance/financeiro-config/financeiro-config.page').then((m) => m.FinanceiroConfigPage),
  FluxoCaixaPage: () => import('./finance/fluxo-caixa/fluxo-caixa.page').then((m) => m.FluxoCaixaPage),
  FormaPagamentoPedidoPage: () =>
    import('./orders/closing/forma-pagamento-pedido/forma-pagamento-pedido.page').then(
      (m) => m.FormaPagamentoPedidoPage,
    ),
  FornecedoresPage: () => import('./finance/fornecedores/fornecedores.page').then((m) => m.FornecedoresPage),
  GiroEstoquePage: () => import('./stock/giro-estoque/giro-estoque.page').then((m) => m.GiroEstoquePage),
  // Singular Historico is the history of supplies in stock; plural Historicos, just below, is that
  // of the caixa in finance.
  HistoricoInsumosPage: () =>
    import('./stock/historico-insumos/historico-insumos.page').then((m) => m.HistoricoInsumosPage),
  HistoricosCaixaPage: () =>
    import('./finance/historicos-caixa/historicos-caixa.page').then((m) => m.HistoricosCaixaPage),
  ImportarCardapioIfoodPage: () =>
    import('./catalog/editing/importar-cardapio-ifood/importar-cardapio-ifood.page').then(
      (m) => m.ImportarCardapioIfoodPage,
    ),
  ImportarXmlPage: () => import('./stock/importar-xml/importar-xml.page').then((m) => m.ImportarXmlPage),
  ImpressaoPage: () => import('./printing/impressao/impressao.page').then((m) => m.ImpressaoPage),
  IngredientesPage: () => import('./catalog/editing/ingredientes/ingredientes.page').then((m) => m.IngredientesPage),
  ItensOpcaoPage: () => import('./catalog/editing/options/itens-opcao/itens-opcao.page').then((m) => m.ItensOpcaoPage),
  InsumosPage: () => import('./stock/insumos/insumos.page').then((m) => m.InsumosPage),
  LancamentoCaixaPage: () =>
    import('./finance/lancamento-caixa/lancamento-caixa.page').then((m) => m.LancamentoCaixaPage),
  ListMensagemEmpresaPage: () =>
    import('./loyalty/messages/list-mensagem-empresa/list-mensagem-empresa.page').then(
      (m) => m.ListMensagemEmpresaPage,
    ),
  // The sign-in of the business is in this staff map too, so the entry must be loadable before
  // anybody has signed in.
  LoginEmpresaPage: () => import('./accounts/sign-in/login-empresa/login-empresa.page').then((m) => m.LoginEmpresaPage),
  MesasPage: () => import('./orders/tables/mesas/mesas.page').then((m) => m.MesasPage),
  ModalPedidosPage: () => import('./orders/dashboard/modal-pedidos/modal-pedidos.page').then((m) => m.ModalPedidosPage),
  NotasFiscaisPage: () => import('./fiscal/notas-fiscais/notas-fiscais.page').then((m) => m.NotasFiscaisPage),
  NotificarPromocaoPage: () =>
    import('./catalog/editing/notificar-promocao/notificar-promocao.page').then((m) => m.NotificarPromocaoPage),
  OpcoesProdutoPage: () =>
    import('./catalog/editing/options/opcoes-produto/opcoes-produto.page').then((m) => m.OpcoesProdutoPage),
  OrdenaItensOpcaoPage: () =>
    import('./catalog/editing/options/ordena-itens-opcao/ordena-itens-opcao.page').then((m) => m.OrdenaItensOpcaoPage),
  OrdenaProdutosPage: () =>
    import('./catalog/editing/ordena-produtos/ordena-produtos.page').then((m) => m.OrdenaProdutosPage),
  // Expenses and income are settled by two separate screens, each with its own list and edit
  // screen in finance.
  PagarDespesaPage: () => import('./finance/pagar-despesa/pagar-despesa.page').then((m) => m.PagarDespesaPage),
  PagarReceitaPage: () => import('./finance/pagar-receita/pagar-receita.page').then((m) => m.PagarReceitaPage),
  PausarCaixaPage: () => import('./hours/pausar-caixa/pausar-caixa.page').then((m) => m.PausarCaixaPage),
  PedidosAgendadosPage: () =>
    import('./orders/dashboard/pedidos-agendados/pedidos-agendados.page').then((m) => m.PedidosAgendadosPage),
  PedidosConsumoPage: () =>
    import('./orders/tables/pedidos-consumo/pedidos-consumo.page').then((m) => m.PedidosConsumoPage),
  PedidosPage: () => import('./orders/dashboard/pedidos/pedidos.page').then((m) => m.PedidosPage),
  // Pending orders are a finance screen, whereas the scheduled ones above and PedidosPage come
  // from the order dashboard.
  PedidosPendentesPage: () =>
    import('./finance/pedidos-pendentes/pedidos-pendentes.page').then((m) => m.PedidosPendentesPage),
  ProdutosPage: () => import('./catalog/editing/produtos/produtos.page').then((m) => m.ProdutosPage),
  ReceitasPage: () => import('./finance/receitas/receitas.page').then((m) => m.ReceitasPage),
  RegistrarMovimentacaoInsumoPage: () =>
    import('./stock/registrar-movimentacao-insumo/registrar-movimentacao-insumo.page').then(
      (m) => m.RegistrarMovimentacaoInsumoPage,
    ),
  RelatoriosPage: () => import('./reports/relatorios/relatorios.page').then((m) => m.RelatoriosPage),
  // Lies directly under accounts, not in its sign-in folder.
  SenhaAdmPage: () => import('./accounts/senha-adm/senha-adm.page').then((m) => m.SenhaAdmPage),
  TaxasPage: () => import('./delivery/taxas/taxas.page').then((m) => m.TaxasPage),
  TipoPedidoPage: () => import('./orders/counter/tipo-pedido/tipo-pedido.page').then((m) => m.TipoPedidoPage),
  UsuariosPage: () => import('./business/staff/usuarios/usuarios.page').then((m) => m.UsuariosPage),
  VendasPrazoPage: () => import('./finance/vendas-prazo/vendas-prazo.page').then((m) => m.VendasPrazoPage),
  VincularInsumoPage: () => import('./stock/vincular-insumo/vincular-insumo.page').then((m) => m.VincularInsumoPage),
  // The object has no type annotation, so TypeScript keeps the exact keys and the class behind
  // each one. Declaring it as a record with string keys would let a misspelt screen name compile.
  // The paths are relative to this folder, so moving the file means changing each of them.
  WhatsappConfigPage: () =>
    import('./loyalty/whatsapp/whatsapp-config/whatsapp-config.page').then((m) => m.WhatsappConfigPage),
};
