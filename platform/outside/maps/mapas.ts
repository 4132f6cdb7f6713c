import { Hono } from 'hono';
import { desenharLadrilho } from './ladrilho';
import { lugarNoPonto } from './lugar';
import { lerPonto } from './ponto';
import { geocodificar, lugarPorId, medirRotas, preverLugares } from './procurar';

/** Stands in for a map service: a small town of its own around the demonstration shop. */
export function mapas(): Hono {
  return new Hono()
    .get('/json', (c) => {
      const ponto = lerPonto(c.req.query('latlng'));
      const results = ponto
        ? [lugarNoPonto(ponto)].filter(Boolean)
        : geocodificar((c.req.query('address') ?? '').slice(0, 300));
      return c.json({ status: results.length ? 'OK' : 'ZERO_RESULTS', results });
    })
    .get('/lugares', (c) =>
      c.json(preverLugares((c.req.query('texto') ?? '').slice(0, 300), lerPonto(c.req.query('perto')))),
    )
    .get('/lugar', (c) => c.json(lugarPorId(c.req.query('id') ?? '')))
    .get('/rotas', (c) => {
      const [origem, destino] = [lerPonto(c.req.query('origem')), lerPonto(c.req.query('destino'))];
      return c.json(origem && destino ? medirRotas(origem, destino) : []);
    })
    .get('/ladrilhos/:z/:x/:arquivo', (c) => {
      const [z, x, y] = [c.req.param('z'), c.req.param('x'), c.req.param('arquivo').replace('.svg', '')].map(Number);
      if (![z, x, y].every(Number.isInteger)) return c.notFound();
      c.header('Cache-Control', 'public, max-age=86400');
      return c.body(desenharLadrilho(z, x, y), 200, { 'Content-Type': 'image/svg+xml' });
    });
}
