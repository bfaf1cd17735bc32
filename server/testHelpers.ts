import { Buffer } from 'node:buffer';
import { type IncomingHttpHeaders, request } from 'node:http';
import { demoPassword } from './data/accounts';
import type { Fault, ReceivedRequest } from './faults';
import { startServer } from './index';

/** Narrows a fault down: to one method or user, or to every request instead of the next. */
type Which = Pick<Fault, 'method' | 'username' | 'always'>;

export interface Call {
  method?: string;
  headers?: Record<string, string>;
  /** Text and bytes go as they are, everything else as JSON. */
  body?: unknown;
}

interface ServerAnswer {
  status: number;
  headers: IncomingHttpHeaders;
  body: Buffer;
  /** The body read as JSON. */
  json: <T>() => T;
}

/** Sends the address as it stands. Tests of the client run with a fetch that never leaves the process. */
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
    // Without it Node announces no body for a deletion, and the server reads none.
    if (body !== undefined) sent.useChunkedEncodingByDefault = true;
    sent.end(plain ? body : JSON.stringify(body));
  });

const base64 = (text: string) => Buffer.from(text, 'utf8').toString('base64');

/** Steers a running server that was started for tests, from Jest or from a browser journey. */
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
    /** The next request to the path (written as in a route) is refused, or answered with the given status and body. */
    fail: (path: string, { status = 500, ...rest }: Which & Pick<Fault, 'status' | 'body' | 'delay'> = {}) =>
      fault({ path, status, ...rest }),
    /** The work is done at once, its reply comes late. */
    delay: (path: string, milliseconds: number, which: Which = {}) => fault({ path, delay: milliseconds, ...which }),
    /** The work is done, but the client never hears of it. */
    loseReply: (path: string, which: Which = {}) => fault({ path, lose: true, ...which }),
    clearFaults: () => ask<object>('/test/faults', 'DELETE'),
    /** Ends the logins of a user on the server; the client still holds its token. */
    expire: (username: string) => ask<object>('/test/expire', 'POST', { username }),
    /** Back to the demo records; nobody is logged in any more. */
    reset: () => ask<object>('/test/reset', 'POST'),
    /** What the server was asked since its start or the last reset, oldest first. */
    requests: () => ask<ReceivedRequest[]>('/test/requests', 'GET'),
    /** A login token for a demo account. */
    login,
    /** Asks as a demo account in one of its tenants. */
    as: async (username: string, tenantId = '101') => {
      const own = { Authorization: `Bearer ${await login(username)}`, 'X-PELTO-TENANT': tenantId };
      return (path: string, { headers, ...rest }: Call = {}) =>
        call(url + path, { ...rest, headers: { ...own, ...headers } });
    },
  };
}

/** A server of one's own on free ports, with fresh records. */
export async function startTestServer(buildFolder = 'dist/web') {
  const server = await startServer({ port: 0, webPort: 0, host: '127.0.0.1', buildFolder, test: true, quiet: true });
  return { ...server, ...steer(server.phoneUrl) };
}
