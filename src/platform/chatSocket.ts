/** The events of the socket. */
export interface SocketEvents {
  onFrame(frame: Record<string, unknown>): void;
  onState(open: boolean): void;
  onError(reason: string): void;
}

/** Time without any message after which a connection counts as lost. The service sends a ping every 15 s. */
const SILENCE = 40_000;
/**
 * Time after which an attempt to connect is given up. Without this limit, an attempt can hang when the network
 * has changed.
 */
const OPENING = 8_000;
const FIRST_WAIT = 500;
const LONGEST_WAIT = 30_000;

export interface Address {
  url: string;
  token: string;
  sessionKey: string | null;
}

/**
 * A connection to the chat service that reconnects automatically. The token is sent in the first message, so
 * that it isn't part of the address.
 */
export function createChatSocket({ onFrame, onState, onError }: SocketEvents) {
  let address: Address | undefined;
  let socket: WebSocket | undefined;
  let open = false;
  let failures = 0;
  let retry: ReturnType<typeof setTimeout> | undefined;
  let silence: ReturnType<typeof setTimeout> | undefined;

  function connect() {
    if (!address) return;
    clearTimeout(retry);
    retry = undefined;
    drop();
    const { url, token, sessionKey } = address;
    const mine = new WebSocket(url);
    socket = mine;
    const isCurrent = () => socket === mine;
    listen();
    mine.onopen = () => mine.send(JSON.stringify({ type: 'connect', token, session_key: sessionKey }));
    mine.onmessage = ({ data }) => isCurrent() && receive(data);
    mine.onclose = () => isCurrent() && lost();
    mine.onerror = () => isCurrent() && lost();
  }

  function receive(data: unknown) {
    listen();
    const frame = parse(data);
    if (!frame) return console.warn('The chat socket has sent a frame that cannot be read');
    if (frame.type === 'ping') send({ type: 'pong' });
    if (frame.type === 'connected') {
      failures = 0;
      open = true;
      listen();
      onState(true);
    } else if (frame.type === 'error') {
      // The next attempt starts a new session. If the token was refused, there is no further attempt.
      if (address) address.sessionKey = null;
      const reason = String(frame.message ?? '');
      if (reason.includes('unauthorized')) close();
      onError(reason);
    } else {
      if (frame.action === 'session_created' && address) address.sessionKey = String(frame.session_key ?? '');
      onFrame(frame);
    }
  }

  /** Restarts the timer that closes a silent connection. */
  function listen() {
    clearTimeout(silence);
    silence = setTimeout(lost, open ? SILENCE : OPENING);
  }

  function drop() {
    clearTimeout(silence);
    const old = socket;
    socket = undefined;
    if (open) {
      open = false;
      onState(false);
    }
    old?.close();
  }

  function lost() {
    drop();
    if (retry || !address) return;
    const wait = Math.min(LONGEST_WAIT, FIRST_WAIT * 2 ** failures);
    failures += 1;
    // A random part keeps all clients from reconnecting at the same moment after a failure of the service.
    retry = setTimeout(connect, wait / 2 + (Math.random() * wait) / 2);
  }

  function close() {
    clearTimeout(retry);
    retry = undefined;
    address = undefined;
    drop();
  }

  function send(frame: object | string): boolean {
    if (!socket || socket.readyState !== WebSocket.OPEN) return false;
    socket.send(typeof frame === 'string' ? frame : JSON.stringify(frame));
    return true;
  }

  return {
    connect(next: Address) {
      address = { ...next };
      failures = 0;
      connect();
    },
    /** Opens a new connection at once, even if the current one seems to be open. */
    reconnect() {
      failures = 0;
      connect();
    },
    /** Connects at once instead of waiting for the next automatic attempt. */
    ensure() {
      if (!open && address && (!socket || retry)) connect();
      return address !== undefined;
    },
    isOpen: () => open,
    /** Returns false if there is no connection. */
    send: (frame: object | string) => open && send(frame),
    close,
  };
}

function parse(data: unknown): Record<string, unknown> | undefined {
  try {
    const frame: unknown = JSON.parse(String(data));
    return typeof frame === 'object' && frame !== null ? (frame as Record<string, unknown>) : undefined;
  } catch {
    return undefined;
  }
}
