import { Injectable } from '@angular/core';
import { Timestamp } from 'firebase/firestore';
import { comPrazo } from '../../core/data/prazo';
import { Recusa } from '../../core/recusa';
import { ehEquipe } from '../acesso';
import { AuthService } from '../auth.service';
import { novoCliente, TipoUsuario, type TagCadastro, type Usuario } from '../usuario';
import { UsuarioService } from '../usuario.service';

/** Writes the document of whoever has signed in and becomes a customer. */
@Injectable({ providedIn: 'root' })
export class CadastroService {
  constructor(
    private readonly authService: AuthService,
    private readonly usuarioService: UsuarioService,
  ) {}

  /**
   * The business may know the person already, for example from WhatsApp: then only what he has told now is changed, and
   * his addresses and points stay. When the connection breaks, it fails and can be done again.
   */
  async salvar(dados: Usuario, tag?: TagCadastro): Promise<void> {
    const conhecido = await this.authService.usuarioPronto();
    if (ehEquipe(conhecido)) throw new Recusa('Uma conta da equipe não se torna cliente.');
    const cadastro: Usuario = { tipo: TipoUsuario.cliente, dataCadastro: Timestamp.now(), ...(tag && { tag }) };
    if (!conhecido) {
      await comPrazo(this.usuarioService.salvar({ ...novoCliente(), enderecos: [], ...cadastro, ...dados }));
      return;
    }
    const informados = Object.entries(dados).filter(([, valor]) => valor);
    await comPrazo(
      this.usuarioService.salvar({
        ...(conhecido.tipo ? {} : cadastro),
        ...Object.fromEntries(informados),
        uid: this.authService.uid,
      }),
    );
  }
}
