/*
 * Splits a detail page into a shared copy, built as for a guest and kept for a minute, and a part
 * built afresh for the signed-in viewer, both by the same page handler.
 */
import { projectRoutes } from '../projects/projects';
import { listingRoutes } from '../recruit/listings';
import type { Answer, Call, Routes } from '../route';
import { memberRoutes } from './members';

// Detail pages in two parts: a public one, cached as if by a CDN, and one for the viewer.

const FRESH_MS = 60_000;

const copies = () => new Map<string, { at: number; body: unknown }>();

function fromCopy(call: Call, path: string, make: Answer): unknown {
  const cached = call.world.table(copies);
  const address = call.url(path);
  const now = call.world.now().getTime();
  const old = cached.get(address);
  const hit = old !== undefined && now - old.at < FRESH_MS;
  // Without me, nothing that depends on the first viewer gets into the shared copy. A hit keeps
  // its old time: a copy made at 0 s has age 59 at 59 s and is made anew at 60 s.
  const copy = hit ? old : { at: now, body: make({ ...call, me: undefined }) };
  cached.set(address, copy);
  call.header('age', String(Math.floor((now - copy.at) / 1000)));
  call.header('x-cache', hit ? 'HIT' : 'MISS');
  return copy.body;
}

const inTwoParts = (resource: string, page: Answer): Routes => ({
  [`GET /v2/${resource}/:id/static`]: (call: Call) => fromCopy(call, `/${resource}/${call.params.id}`, page),
  [`GET /v2/${resource}/:id/context`]: (call: Call) => {
    call.member();
    return page(call);
  },
});

export const publicDetailRoutes: Routes = {
  ...inTwoParts('users', memberRoutes['GET /users/:id']!),
  ...inTwoParts('ideas', projectRoutes['GET /ideas/:id']!),
  ...inTwoParts('projects', listingRoutes['GET /projects/:id']!),
};
