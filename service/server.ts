/*
 * Builds the HTTP service that answers the app from one `World` object and lets tests disturb
 * chosen requests. `createService` sets up body parsers, hooks, routes and static files in that
 * order, and the order of the hooks decides what a request meets first. A request passes the
 * `onRequest` hooks, which bring the world up to date, apply a planned fault and check the token.
 * Fastify then validates the body, and a handler made by `addRoutes` calls the feature with a
 * `Call`. The answer leaves through the `onSend` hooks; refusals and failures become JSON texts in
 * the one error handler.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import multipart from '@fastify/multipart';
import staticFiles from '@fastify/static';
import websocket from '@fastify/websocket';
import fastify, {
  type FastifyError,
  type FastifyInstance,
  type FastifyReply,
  type FastifyRequest,
} from 'fastify';
import type { Settings } from '../src/settings';
import { Faults } from './faults';
import { parts, routes } from './features';
import { Repeats } from './repeats';
import { catchUp } from './reviews';
import { type Call, decodeQuery, originOf, Refusal, type Routes } from './route';
import { endMemberships } from './standing';
import type { Member } from './world';
import { World } from './world';

export interface ServiceOptions {
  /** The folder with the built app. Without it, only the API is served. */
  app?: string;
  /** Allows requests from other origins, which the development server needs. */
  open?: boolean;
  /** Lets the address of the page sign in a sample member and open any screen. */
  openByAddress?: boolean;
  now?: number;
}

/** The running service, as features and tests use it. */
export interface Service {
  http: FastifyInstance;
  world: World;
  faults: Faults;
  /** Returns the member who belongs to the request's token. */
  memberOf(request: FastifyRequest): Member | undefined;
}

declare module 'fastify' {
  interface FastifyContextConfig {
    /** Set for routes whose bearer token doesn't belong to a member. */
    ownKeys?: boolean;
  }
}

const SIGN_IN = '/micro/users/login';
const TOO_LONG = '内容太长，请写短一些';
const JSON_TYPE = 'application/json; charset=utf-8';
/**
 * 209,715,200 bytes for a single uploaded file. JSON bodies have the far smaller limit below.
 */
const UPLOAD_LIMIT = 200 * 1024 * 1024;
/** Large enough for a long article. */
const JSON_LIMIT = 1024 * 1024;

export async function createService(options: ServiceOptions = {}): Promise<Service> {
  const http = fastify({
    bodyLimit: JSON_LIMIT,
    forceCloseConnections: true,
    // Bodies are checked, never changed.
    ajv: { customOptions: { coerceTypes: false, removeAdditional: false, useDefaults: false } },
    // The app sends one request whose path ends with a space.
    rewriteUrl: (request) => (request.url ?? '/').replace(/%20(?=\?|$)/, ''),
  });
  const world = new World(options.now);
  const faults = new Faults();
  // `memberOf` looks the token up afresh on each call, so a new sign-in counts from the next
  // request.
  const service: Service = { http, world, faults, memberOf: (request) => world.tokens.get(tokenOf(request)) };

  // With 'error', a body that has a `__proto__` key or a `constructor.prototype` fails as a whole
  // instead of losing that key.
  const parseJson = http.getDefaultJsonParser('error', 'error');
  http.removeContentTypeParser('application/json');
  http.addContentTypeParser<string>(
    'application/json',
    { parseAs: 'string' },
    // Some requests only have the header.
    (request, text, done) => (text ? parseJson(request, text, done) : done(null)),
  );
  await http.register(multipart, { limits: { fileSize: UPLOAD_LIMIT, files: 1 } });
  // Must be registered before the features' parts, because the plugin only handles routes that are
  // declared after it.
  await http.register(websocket, { options: { maxPayload: 8 * 1024 * 1024 } });

  // Stands before the other hooks, so that a 401 or a planned fault also carries the headers
  // without which a browser hides the answer from the app.
  if (options.open) allowOtherOrigins(http);
  http.addHook('onSend', compressText);
  const unanswered = new WeakSet<FastifyRequest>();
  http.addHook('onSend', async (request) => {
    // By now the handler has done its work, so a record can exist although the caller only sees a
    // broken connection.
    if (unanswered.has(request)) request.raw.socket.destroy();
  });
  http.addHook('onRequest', async (request, reply) => {
    // Both calls come before any handler reads the world, so that due reviews and expired
    // memberships already count in this answer.
    catchUp(world);
    endMemberships(world);
    const fault = faults.take(`${request.method} ${request.url}`);
    await fault?.until;
    if (fault?.drop) {
      request.raw.socket.destroy();
      // Tells Fastify that nobody will answer. Otherwise it would try to write to the destroyed
      // socket.
      return reply.hijack();
    }
    // Unlike `drop`, this lets the request go on to its handler; only the answer is lost.
    if (fault?.loseAnswer) unanswered.add(request);
    // Answers before the handler runs, so the request changes nothing that the handler would
    // change.
    if (fault?.status) return reply.code(fault.status).send(fault.body ?? {});
    const me = service.memberOf(request);
    if (me) me.activeAt = world.now();
    const { config, url } = request.routeOptions;
    // A device may still have the token of an earlier run when its member signs in again.
    const isForMembers = !config.ownKeys && url !== SIGN_IN;
    // Guests send no token and pass. A token that belongs to no member gets 401, so the app
    // doesn't mistake a lost session for a guest's visit.
    if (isForMembers && tokenOf(request) && !me) {
      return reply.code(401).send({ error: '登录已过期，请重新登录' });
    }
  });
  http.setErrorHandler((error, request, reply) => {
    if (error instanceof Refusal) return reply.code(error.status).send(error.body);
    const { statusCode = 500, validation = [] } = error as FastifyError;
    // Ajv reports each broken rule by its keyword. A text of 10,001 characters in a field limited
    // to 10,000 breaks `maxLength` and gives 413 instead of 400, and with it the hint to write
    // less.
    const status = validation.some(({ keyword }) => /^max(Length|Items)$/.test(keyword)) ? 413 : statusCode;
    if (status >= 500) console.error(`${request.method} ${request.url.split('?')[0]}:`, error);
    const wrong = status === 413 ? TOO_LONG : '请求格式不正确';
    return reply.code(status).send({ error: status >= 500 ? '服务出了点问题，请稍后再试' : wrong });
  });

  // One instance serves all features.
  const repeats = new Repeats();
  for (const feature of routes) addRoutes(service, feature, repeats);
  for (const part of parts) await http.register(async () => part(service));

  await http.register(staticFiles, {
    root: join(__dirname, 'pictures'),
    prefix: '/pictures/',
    cacheControl: true,
    maxAge: '30d',
  });
  if (options.app) await serveApp(http, options.app, options);
  // A browser that opens one of the app's own paths gets the page, so reloading works. Other
  // unknown requests get a JSON error.
  http.setNotFoundHandler((request, reply) => {
    if (options.app && request.method === 'GET' && request.headers.accept?.includes('text/html')) {
      return sendPage(reply, options.app, options);
    }
    return reply.code(404).send({ error: '接口不存在' });
  });
  return service;
}

const zipped = promisify(gzip);

/** Compresses answers, because lists are long and phones may have slow connections. */
async function compressText(request: FastifyRequest, reply: FastifyReply, payload: unknown) {
  const wanted = request.headers['accept-encoding']?.includes('gzip');
  // Files arrive here as streams and stay as they are. Short texts gain too little from
  // compression.
  if (!wanted || typeof payload !== 'string' || payload.length < 1000) return payload;
  // A length set earlier would describe the text before compression.
  reply.header('content-encoding', 'gzip').header('vary', 'accept-encoding').removeHeader('content-length');
  return zipped(payload);
}

/**
 * Returns an empty text when the header is missing or has another scheme.
 */
function tokenOf(request: FastifyRequest): string {
  return /^Bearer (.+)$/.exec(request.headers.authorization ?? '')?.[1] ?? '';
}

function addRoutes(service: Service, routes: Routes, repeats: Repeats) {
  for (const [route, answer] of Object.entries(routes)) {
    const [method = 'GET', url = '/'] = route.split(' ');
    // A mismatching body is refused before the handler runs. If no field is required, the schema
    // also accepts null, so a request without a body still reaches the route.
    const { body } = answer;
    service.http.route({
      method,
      url,
      // A request without a body counts as one whose fields are all missing.
      schema: body && { body: body.required?.length === 0 ? { anyOf: [{ type: 'null' }, body] } : body },
      handler: async (request, reply) => {
        const me = service.memberOf(request);
        const search = request.url.split('?')[1] ?? '';
        const call: Call = {
          world: service.world,
          me,
          member: () => {
            if (!me) throw new Refusal(401, { error: '请先登录' });
            return me;
          },
          params: request.params as Record<string, string>,
          query: decodeQuery(search),
          // For `?q=[1]`, `query.q` is a list with the number 1, while this returns the text
          // "[1]".
          written: (name) => new URLSearchParams(search).get(name) ?? '',
          body: request.body ?? {},
          url: (path) => `${originOf(request)}${path}`,
          // Runs the work directly. `work` takes a replacement, through which `repeats.answer` can
          // put its own version in place.
          once: (make) => make(),
          header: (name, value) => reply.header(name, value),
        };
        // An async handler that resolves to undefined sends nothing in Fastify, so an empty object
        // stands for "done".
        const work = async (once = call.once) => (await answer({ ...call, once })) ?? {};
        if (method === 'GET' || !request.headers['idempotency-key']) return work();
        // The type is set by hand, because Fastify labels a plain string as text.
        return reply.type(JSON_TYPE).send(await repeats.answer(request, me, work));
      },
    });
  }
}

function allowOtherOrigins(http: FastifyInstance) {
  http.addHook('onRequest', async (request, reply) => {
    reply.header('access-control-allow-origin', request.headers.origin ?? '*');
    reply.header('access-control-expose-headers', 'Age, X-Cache, Via');
    // Browsers ask with OPTIONS before they send a token to another origin. Sending here ends the
    // request before the later hook.
    if (request.method === 'OPTIONS') {
      reply.header('access-control-allow-methods', 'GET, POST, PUT, PATCH, DELETE');
      reply.header('access-control-allow-headers', request.headers['access-control-request-headers'] ?? '*');
      return reply.code(204).send();
    }
  });
}

async function serveApp(http: FastifyInstance, folder: string, options: ServiceOptions) {
  http.get('/', (_request, reply) => sendPage(reply, folder, options));
  // The pictures' registration has already decorated the reply, and doing so twice throws. Without
  // the wildcard, each file found at the start gets its own route, and other paths reach the
  // not-found handler.
  await http.register(staticFiles, {
    root: folder,
    prefix: '/',
    decorateReply: false,
    wildcard: false,
    index: false,
    globIgnore: ['index.html*'],
    preCompressed: true,
    cacheControl: false,
    setHeaders: (reply, path) => {
      // A name with 32 hex digits between separators, such as `main.<32 digits>.js`, is kept for
      // 365 days. Other files are checked with the server on each use.
      const named = /[.-][0-9a-f]{32}[.@]/.test(path);
      reply.setHeader('cache-control', named ? 'public, max-age=31536000, immutable' : 'no-cache');
    },
  });
}

/** Writes the settings into the page, so that one build works on every port. */
function sendPage(reply: FastifyReply, folder: string, options: ServiceOptions) {
  const file = join(folder, 'index.html');
  if (!existsSync(file)) return reply.code(503).send({ error: 'The app is not built' });
  // A link on another site's page must not sign anybody in.
  const isOwnLink = ['none', 'same-origin', undefined].includes(reply.request.headers['sec-fetch-site']);
  const settings: Partial<Settings> = { openByAddress: Boolean(options.openByAddress && isOwnLink) };
  const script = `<script>globalThis.kinmoraSettings=${JSON.stringify(settings)}</script>`;
  // Comes first in the head, so the settings exist before the app's scripts run.
  const page = readFileSync(file, 'utf8').replace('<head>', `<head>${script}`);
  return reply.type('text/html').header('cache-control', 'no-cache').send(page);
}
