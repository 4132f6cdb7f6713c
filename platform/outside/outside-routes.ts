/*
 * Builds one Hono app that puts each simulated service below its own path. The pages of the
 * outbox, acquirer, fiscal provider and printer get the business and the authenticator, `/mapas`
 * and `/ws` neither. The printer page also receives the running print program, so page and program
 * work on the same state.
 */
import { Hono } from 'hono';
import type { Authenticator } from '../auth/identity';
import type { Business } from '../business/business';
import { adquirentePage } from './acquirer/adquirente-page';
import { ceps } from './ceps';
import { provedorPage } from './fiscal/provedor-page';
import { mapas } from './maps/mapas';
import { outboxPage } from './outbox-page';
import type { ProgramaDeImpressao } from './printer/impressora';
import { impressoraPage } from './printer/impressora-page';

/** The world outside as the app and the testers reach it. */
export function outsideRoutes(business: Business, impressora: ProgramaDeImpressao, authenticate: Authenticator): Hono {
  return new Hono()
    .route('/mapas', mapas())
    .route('/ws', ceps())
    .route('/caixa-de-saida', outboxPage(business, authenticate))
    .route('/adquirente', adquirentePage(business, authenticate))
    .route('/fiscal', provedorPage(business, authenticate))
    .route('/impressora', impressoraPage(impressora, business, authenticate));
}
