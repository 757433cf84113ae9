import { inspect } from 'node:util';
import { catchUp } from '../service/reviews';
import { createService, type Service } from '../service/server';
import { World } from '../service/world';
import { encodeQuery } from '../src/shell/query';
import type { RequestAction } from '../src/store/request';

/** A sample world for looking up ids, which are the same at every start of the service. */
export const sample = new World();

const started: Service[] = [];
afterEach(() => Promise.all(started.splice(0).map((service) => service.http.close())));

/** Starts the local service with fresh data. Requests of the store can be sent to it directly. */
export async function startService() {
  const service = await createService();
  started.push(service);
  return clientOf(service);
}

/** Starts the service with this sample member signed in, and another one who sees what members can see. */
export async function startAs(slug = 'lin-zhixia') {
  const { service, world, as } = await startService();
  return {
    world,
    send: as(slug),
    other: as('he-jingchuan'),
    /** Finishes all reviews. */
    reviewed: () => catchUp(world, world.now().getTime() + 3_600_000),
    /** Returns the page that the browser shows at an address of the service. */
    visit: (address: string) => service.http.inject({ url: new URL(address).pathname }),
  };
}

function clientOf(service: Service) {
  /**
   * Returns a function that sends requests as the token's member, or as a guest. A refused request is thrown as
   * an error with its status. `number` is the idempotency key: equal requests with the same one count once.
   */
  const withToken =
    (token?: string, number?: string) =>
    async <Body extends object>(action: RequestAction<Body>): Promise<Body> => {
      const { method, url, params = {}, data } = action.payload.request;
      const query = encodeQuery(params);
      const answer = await service.http.inject({
        method,
        url: `/${url.trim().replace(/^\//, '')}${query && `?${query}`}`,
        payload: data,
        headers: {
          ...(token && { authorization: `Bearer ${token}` }),
          ...(number && { 'idempotency-key': number }),
        },
      });
      const body = answer.body ? answer.json() : undefined;
      if (answer.statusCode >= 300) {
        throw Object.assign(new Error(`${method} ${url}: ${answer.statusCode} ${answer.body}`), {
          status: answer.statusCode,
          body,
        });
      }
      return body;
    };
  /** Signs in the sample member with this slug. */
  const as = (slug?: string, number?: string) =>
    withToken(slug && service.world.signIn(service.world.member(slug)), number);
  return { service, world: service.world, as, withToken };
}

/**
 * Returns the paths that are missing in the body, such as "data[].name". With "[]" there must be at least one
 * row, and every row must have the field.
 */
function missing(body: unknown, paths: string): string[] {
  const has = (value: unknown, [part, ...rest]: string[]): boolean => {
    if (!part) return value !== undefined && value !== null;
    const name = part.replace('[]', '');
    const inner = (value as Record<string, unknown> | undefined)?.[name];
    if (!part.endsWith('[]')) return has(inner, rest);
    return Array.isArray(inner) && inner.length > 0 && inner.every((row) => has(row, rest));
  };
  return paths.split(/\s+/).filter((path) => path && !has(body, path.split('.')));
}

/**
 * For each function of a module that creates a request: its arguments, and the fields of the answer that the
 * app reads.
 */
export type Requests<Module> = {
  [Name in keyof Module as Module[Name] extends (...args: never[]) => RequestAction<object> ? Name : never]: [
    args: Module[Name] extends (...args: infer Args) => unknown ? Args : never,
    fields: string,
  ];
};

/** The whole state of the service as text, for comparisons. Every request changes when its member was active. */
const stateOf = (world: World) =>
  inspect(world, {
    depth: Infinity,
    maxArrayLength: Infinity,
    maxStringLength: Infinity,
    compact: true,
  }).replaceAll(/activeAt: \S+/g, '');

/** Returns the request as if the member had changed something in the form, or nothing if it has no form. */
function edited({ payload, ...action }: RequestAction<object>): RequestAction<object> | undefined {
  const { params, data } = payload.request;
  // A coupon's code names it, like an id.
  const isForm = Object.keys({ ...params, ...data }).some((name) => !/(_id|^code|^product_name)$/.test(name));
  const request = { ...payload.request, params: { ...params, edited: true } };
  return isForm ? { ...action, payload: { ...payload, request } } : undefined;
}

/**
 * Tests each request as this member: the answer must contain the fields. Requests that change something run on
 * a service of their own. They are sent twice, as after a lost answer, and those of a form once more after a change
 * of the form. They must count once.
 */
export function answersAll<Module>(module: Module, member: string, requests: Requests<Module>) {
  let unchanged: Service;
  beforeAll(async () => {
    unchanged = await createService();
  });
  afterAll(() => unchanged.http.close());
  test.each(Object.entries<[unknown[], string]>(requests))('%s', async (name, [args, fields]) => {
    const create = module[name as keyof Module] as (...args: unknown[]) => RequestAction<object>;
    const action = create(...args);
    const isChange = action.payload.request.method !== 'GET';
    if (isChange) jest.spyOn(Date, 'now').mockReturnValue(Date.now());
    const { as, world } = isChange ? await startService() : clientOf(unchanged);
    const send = as(member, name);
    const answer = await send(action);
    expect(missing(answer, fields)).toEqual([]);
    if (!isChange) return;
    const state = stateOf(world);
    expect(await send(action)).toEqual(answer);
    expect(stateOf(world) === state).toBe(true);
    const changed = edited(action);
    if (!changed) return;
    const tokens = new Set(world.tokens.keys());
    await send(changed);
    // Each sign-in gets a token of its own.
    for (const token of world.tokens.keys()) if (!tokens.has(token)) world.tokens.delete(token);
    expect(stateOf(world) === state).toBe(true);
  });
}
