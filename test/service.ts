import { inspect } from 'node:util';
import { createService, type Service } from '../service/server';
import { World } from '../service/world';
import { encodeQuery } from '../src/shell/query';
import type { RequestAction } from '../src/store/request';

/** Has the ids that every start gives to the sample records. */
export const sample = new World();

const started: Service[] = [];
afterEach(() => Promise.all(started.splice(0).map((service) => service.http.close())));

/** The local service with fresh data, asked by the store's own requests. */
export async function startService() {
  const service = await createService();
  started.push(service);
  return clientOf(service);
}

function clientOf(service: Service) {
  /**
   * Sends as whom the token belongs to, or as a guest; a refusal is thrown with its status. All that is sent under one
   * number is one request to the service, if it says the same.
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
  /** Signs in the member with this sample name. */
  const as = (slug?: string, number?: string) =>
    withToken(slug && service.world.signIn(service.world.member(slug)), number);
  return { service, world: service.world, as, withToken };
}

/** Of the paths "data[].name login", those that the body lacks; "[]" = in every row, of which there must be one. */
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

/** For each creator of the module that sends a request: its arguments, and the fields that are read. */
export type Requests<Module> = {
  [Name in keyof Module as Module[Name] extends (...args: never[]) => RequestAction<object> ? Name : never]: [
    args: Module[Name] extends (...args: infer Args) => unknown ? Args : never,
    fields: string,
  ];
};

/** All that the service knows, as text. */
const stateOf = (world: World) =>
  inspect(world, { depth: Infinity, maxArrayLength: Infinity, maxStringLength: Infinity, compact: true });

/**
 * Sends each of the requests as this member and looks for its fields.
 * Whatever changes something gets a service of its own, and is sent again as after a lost answer: that counts once.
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
    const { as, world } = isChange ? await startService() : clientOf(unchanged);
    const send = as(member, name);
    const answer = await send(action);
    expect(missing(answer, fields)).toEqual([]);
    if (!isChange) return;
    const state = stateOf(world);
    expect(await send(action)).toEqual(answer);
    expect(stateOf(world) === state).toBe(true);
  });
}
