/*
 * Carries the app's HTTP and WebSocket traffic over real connections to the local service. `send`
 * makes one request and is the base of `sendRequest`, which turns the answer into the events that
 * React Native's JavaScript expects. Requests and sockets are kept by the id that JavaScript gave
 * them, and an id that has been removed emits no more request events. When the app ends,
 * everything still open is stopped silently.
 */
import { readFileSync } from 'node:fs';
import { request } from 'node:http';
import { fileURLToPath } from 'node:url';
import WebSocket from 'ws';
import type { Device } from './device';

interface Call {
  method: string;
  url: string;
  headers?: object;
  bytes?: Buffer;
  signal?: AbortSignal;
}

interface Answer {
  status: number;
  headers: Record<string, string>;
  body: Buffer;
}

/** Sends a real HTTP request. All host names lead to the local service. */
export const send = ({ address, waiting }: Device, { method, url, headers, bytes, signal }: Call) =>
  new Promise<Answer>((resolve, reject) => {
    const { host, pathname, search } = new URL(url);
    // Only the connection goes to the local address. The `host` header keeps the name and port
    // from the URL, and replaces a `host` given by the caller.
    const options = { ...address, method, path: pathname + search, headers: { ...headers, host } };
    const sent = request(options, async (answer) => {
      // Node ignores the promise of this callback, so an answer that breaks off has to be passed
      // on by hand.
      try {
        const pieces: Buffer[] = [];
        for await (const piece of answer) pieces.push(piece);
        const head = answer.headers as Record<string, string>;
        resolve({ status: answer.statusCode!, headers: head, body: Buffer.concat(pieces) });
      } catch (error) {
        reject(error);
      }
    });
    waiting.add(sent);
    // `close` follows success, failure and abort alike, so no finished request stays in `waiting`.
    sent.on('close', () => waiting.delete(sent));
    sent.on('error', reject);
    // Destroying the request makes the promise reject, unless the answer was already complete.
    signal?.addEventListener('abort', () => sent.destroy());
    sent.end(bytes);
  });

type Header = [name: string, value: string];
type Part = { headers: Header[] } & ({ string: string } | { uri: string });
interface Body {
  string?: string;
  base64?: string;
  formData?: Part[];
}

const nothing = () => {};

/** Stands in for React Native's native modules for HTTP and WebSocket. */
export function createNetwork(device: Device) {
  const { emit, address, endings } = device;
  const requests = new Map<number, AbortController>();
  const sockets = new Map<number, WebSocket>();
  endings.add(() => {
    for (const stop of requests.values()) stop.abort();
    // Terminating a socket that is still connecting emits an error, which would be thrown without
    // a listener. Hence the empty one, added after the app's listeners are gone.
    for (const socket of sockets.values()) socket.removeAllListeners().on('error', nothing).terminate();
    requests.clear();
    sockets.clear();
  });

  async function sendRequest(
    method: string,
    url: string,
    id: number,
    headers: Header[],
    body: Body,
    type: string,
  ) {
    const stop = new AbortController();
    requests.set(id, stop);
    const [own, bytes] = encode(body);
    // The headers from `encode` come last, so that the boundary they name is the one used in the
    // body.
    const call = { method, url, headers: { ...Object.fromEntries(headers), ...own }, bytes };
    let failure: string | null = null;
    try {
      const answer = await send(device, { ...call, signal: stop.signal });
      // The id is missing if the request was aborted or the app ended while the answer was on its
      // way.
      if (!requests.has(id)) return;
      emit('didReceiveNetworkResponse', [id, answer.status, answer.headers, url]);
      emit('didReceiveNetworkData', [id, answer.body.toString(type === 'base64' ? 'base64' : 'utf8')]);
    } catch (error) {
      failure = (error as Error).message;
    }
    // Sends the completion once, with null for success or the message of the error. After an
    // abort, `delete` returns false and nothing is sent.
    if (requests.delete(id)) emit('didCompleteNetworkResponse', [id, failure, false]);
  }

  return {
    Networking: {
      addListener: nothing,
      removeListeners: nothing,
      sendRequest,
      abortRequest(id: number) {
        const stop = requests.get(id);
        // Removed before the abort, so that the rejection it causes finds no id and stays silent.
        requests.delete(id);
        stop?.abort();
      },
    },

    WebSocketModule: {
      addListener: nothing,
      removeListeners: nothing,
      connect(url: string, _protocols: unknown, _options: unknown, id: number) {
        const { host, port, pathname } = new URL(url);
        // The developer tools in Expo Go's code wait for servers of their own.
        if (port !== '8080') return;
        const socket = new WebSocket(`ws://${address.host}:${address.port}${pathname}`, {
          headers: { host },
        });
        sockets.set(id, socket);
        socket.on('open', () => emit('websocketOpen', { id, protocol: '' }));
        socket.on('message', (data) => emit('websocketMessage', { type: 'text', id, data: String(data) }));
        socket.on('error', ({ message }) => emit('websocketFailed', { id, message }));
        socket.on('close', (code) => emit('websocketClosed', { id, code, reason: '' }));
      },
      // Does nothing for an unknown id, such as a socket that `connect` has skipped.
      send: (text: string, id: number) => sockets.get(id)?.send(text),
      close: (_code: number, _reason: string, id: number) => sockets.get(id)?.terminate(),
    },
  };
}

/** Returns the bytes of a request's body, and the headers that describe it. */
function encode({ string, base64, formData }: Body): [headers: object, bytes?: Buffer] {
  // Compared with undefined, because an empty string is a body too.
  if (string !== undefined) return [{}, Buffer.from(string)];
  if (base64 !== undefined) return [{}, Buffer.from(base64, 'base64')];
  if (!formData) return [{}];
  const boundary = 'the-phones-own';
  const parts = formData.map((part) => {
    const head = part.headers.map(([name, value]) => `${name}: ${value}\r\n`).join('');
    const bytes = 'uri' in part ? readFileSync(fileURLToPath(part.uri)) : Buffer.from(part.string);
    // Each header line ends with a line break, and one more makes the blank line before the
    // content. A file is read at this point and sent byte for byte.
    return Buffer.concat([Buffer.from(`--${boundary}\r\n${head}\r\n`), bytes, Buffer.from('\r\n')]);
  });
  const type = { 'content-type': `multipart/form-data; boundary=${boundary}` };
  // The two hyphens after the last boundary mark the end of the form. An empty form consists of
  // this line alone.
  return [type, Buffer.concat([...parts, Buffer.from(`--${boundary}--\r\n`)])];
}
