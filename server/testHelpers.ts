import { Buffer } from 'node:buffer';
import { type IncomingHttpHeaders, request } from 'node:http';
import { demoPassword } from './data/accounts';
import type { Fault, ReceivedRequest } from './faults';
import { startServer } from './index';

/** Limits a fault to a method or user, or extends it to every request. */
type Which = Pick<Fault, 'method' | 'username' | 'always'>;

export interface Call {
  method?: string;
  headers?: Record<string, string>;
  /** Text and bytes are sent unchanged, all other values as JSON. */
  body?: unknown;
}

interface ServerAnswer {
  status: number;
  headers: IncomingHttpHeaders;
  body: Buffer;
  /** The body read as JSON. */
  json: <T>() => T;
}

/** Uses `http` directly, because the `fetch` in tests of the client never leaves the process. */
export const call = (address: string, { method = 'GET', headers, body }: Call = {}) =>
  new Promise<ServerAnswer>((done, fail) => {
    const { origin } = new URL(address);
    const sent = request(origin, { method, headers, path: address.slice(origin.length) || '/' }, (answer) => {
      const parts: Buffer[] = [];
      answer.on('data', (part: Buffer) => parts.push(part));
      answer.on('error', fail);
      answer.on('end', () => {
        const whole = Buffer.concat(parts);
        const json = <T>() => JSON.parse(whole.toString('utf8')) as T;
        done({ status: answer.statusCode ?? 0, headers: answer.headers, body: whole, json });
      });
    });
    sent.on('error', fail);
    const plain = body === undefined || typeof body === 'string' || body instanceof Uint8Array;
    // Otherwise, Node.js would send no length for the body of a DELETE request, and the server would ignore it.
    if (body !== undefined) sent.useChunkedEncodingByDefault = true;
    sent.end(plain ? body : JSON.stringify(body));
  });

const base64 = (text: string) => Buffer.from(text, 'utf8').toString('base64');

/** Controls a running test server, from Jest or from a browser journey. */
export function steer(url: string) {
  const ask = async <T>(path: string, method: string, body?: unknown): Promise<T> => {
    const answer = await call(url + path, { method, body });
    if (answer.status !== 200) throw new Error(`${method} ${path.split('?')[0]}: ${answer.status} ${answer.body}`);
    return answer.json<T>();
  };
  const fault = (wanted: Fault) => ask<object>('/test/faults', 'POST', wanted);
  const login = async (username: string, password = demoPassword) => {
    const query = new URLSearchParams({
      username: base64(username),
      password: base64(password),
      grant_type: 'password',
      encryptedType: 'A',
    });
    return (await ask<{ access_token: string }>(`/uaa/oauth/token?${query}`, 'POST')).access_token;
  };
  return {
    /** The next request to this path (written as in a route) fails, or gets the given status and body. */
    fail: (path: string, { status = 500, ...rest }: Which & Pick<Fault, 'status' | 'body' | 'delay'> = {}) =>
      fault({ path, status, ...rest }),
    /** The request is handled at once, but the reply is delayed. */
    delay: (path: string, milliseconds: number, which: Which = {}) => fault({ path, delay: milliseconds, ...which }),
    /** The request is handled, but the client gets no reply. */
    loseReply: (path: string, which: Which = {}) => fault({ path, lose: true, ...which }),
    clearFaults: () => ask<object>('/test/faults', 'DELETE'),
    /** Ends the user's sessions on the server, while the client still has its token. */
    expire: (username: string) => ask<object>('/test/expire', 'POST', { username }),
    /** Restores the demo records and ends all sessions. */
    reset: () => ask<object>('/test/reset', 'POST'),
    /** The requests since the start or the last reset, the oldest first. */
    requests: () => ask<ReceivedRequest[]>('/test/requests', 'GET'),
    /** A login token for a demo account. */
    login,
    /** Returns a function that sends requests as a demo account in one of its tenants. */
    as: async (username: string, tenantId = '101') => {
      const own = { Authorization: `Bearer ${await login(username)}`, 'X-PELTO-TENANT': tenantId };
      return (path: string, { headers, ...rest }: Call = {}) =>
        call(url + path, { ...rest, headers: { ...own, ...headers } });
    },
  };
}

/** Starts a separate server on free ports with new records. */
export async function startTestServer(buildFolder = 'dist/web') {
  const server = await startServer({ port: 0, webPort: 0, host: '127.0.0.1', buildFolder, test: true, quiet: true });
  return { ...server, ...steer(server.phoneUrl) };
}
