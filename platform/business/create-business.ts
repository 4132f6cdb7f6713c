/*
 * Makes each long-lived part of the back end once and hands them all back as one object. Parts
 * that several others need are made first and passed on through constructors, so that all who
 * receive the documents, the memory or the timetable share the same one. The rest is made in place
 * inside the returned object. The timetable is not started here; that is left to the caller.
 */
import { Accounts } from '../auth/accounts';
import { Attempts } from '../auth/attempts';
import { OneTimeCodes } from '../auth/one-time-codes';
import { PasswordLinks } from '../auth/password-links';
import { PhoneCodes } from '../auth/phone-codes';
import { Tokens } from '../auth/tokens';
import type { Clock } from '../clock';
import type { Config } from '../config';
import type { Database } from '../database/database';
import { isDemoShop } from '../demo/demo-shop';
import type { Store } from '../firestore/store';
import { Adquirente } from '../outside/acquirer/adquirente';
import { ProvedorFiscal } from '../outside/fiscal/provedor';
import { Mail } from '../outside/mail';
import { Outbox } from '../outside/outbox';
import { InsumosGuardados } from '../stock/insumos-guardados';
import { MovimentosGuardados } from '../stock/movimentos-guardados';
import { VinculosGuardados } from '../stock/vinculos-guardados';
import { Files } from '../storage/files';
import { Equipe } from './accounts/equipe';
import type { Business } from './business';
import { createApi } from './frame/api';
import { Documents } from './frame/documents';
import { Duties } from './frame/duties';
import { Memory } from './frame/memory';
import { Sweeps } from './frame/sweeps';
import { Timetable } from './frame/timetable';
import { PedidosEsperando } from './orders/pedidos-esperando';
import { Push } from './push';
import { VendasPorDia } from './reports/vendas-por-dia';

/** Everything that the back end works with, made from its parts. */
export function createBusiness(config: Config, clock: Clock, database: Database, store: Store): Business {
  const accounts = new Accounts(database);
  const tokens = new Tokens(database, accounts);
  const documents = new Documents(store);
  const memory = new Memory(database);
  const timetable = new Timetable();
  // Takes the three parts made just above, so it cannot move up. The timetable is the one that the
  // mail gets too, and the one returned, so a single start serves both.
  const sweeps = new Sweeps(documents, memory, timetable);
  // Without mail settings this is the empty setting itself and no Mail is made; the outbox is
  // handed that value as it is.
  const mail = config.mail && new Mail(database, clock, timetable, config.mail);
  // Passed as a function, so the memory is consulted when the outbox asks, not once while
  // everything is being put together.
  const outbox = new Outbox(database, clock, mail, () => isDemoShop({ memory }));
  const insumos = new InsumosGuardados(database);
  const vinculos = new VinculosGuardados(database);
  const movimentos = new MovimentosGuardados(database, insumos, documents);
  const attempts = new Attempts(database, clock);
  const codes = new OneTimeCodes(database, clock);

  // A property of this object cannot refer to another one beside it, which is why whatever is
  // shared has a constant above.
  return {
    api: createApi((token) => tokens.authenticate(token)),
    duties: new Duties(store),
    timetable,
    sweeps,
    documents,
    memory,
    clock,
    equipe: new Equipe(documents),
    outbox,
    adquirente: new Adquirente(database, clock),
    provedorFiscal: new ProvedorFiscal(database, clock, memory, config.publicUrl),
    push: new Push(documents, outbox, sweeps),
    accounts,
    tokens,
    codes,
    passwordLinks: new PasswordLinks(accounts, tokens, codes, outbox, config.publicUrl),
    phoneCodes: new PhoneCodes(accounts, attempts, codes, outbox),
    attempts,
    esperando: new PedidosEsperando(database, clock),
    files: new Files(database, config.dataDir),
    insumos,
    vinculos,
    movimentos,
    vendasPorDia: new VendasPorDia({ clock, documents, memory, movimentos, vinculos }),
    publicUrl: config.publicUrl,
  };
}
