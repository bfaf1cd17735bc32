import { demoPassword } from './data/accounts';
import type { Fault, ReceivedRequest } from './faults';
import { startServer } from './index';

/** Narrows a fault down: to one method or user, or to every request instead of the next. */
export type Which = Pick<Fault, 'method' | 'username' | 'always'>;

const base64 = (text: string) => Buffer.from(text, 'utf8').toString('base64');

async function ask<T>(url: string, method: string, body?: unknown): Promise<T> {
  const answer = await fetch(url, { method, body: body === undefined ? undefined : JSON.stringify(body) });
  if (!answer.ok) throw new Error(`${method} ${url}: ${answer.status} ${await answer.text()}`);
  return (await answer.json()) as T;
}

/** Steers a running server that was started for tests, from Jest or from a browser journey. */
export function steer(url: string) {
  const fault = (wanted: Fault) => ask<object>(`${url}/test/faults`, 'POST', wanted);
  return {
    /** The next request to the path (written as in a route) is refused. */
    fail: (path: string, { status = 500, body, ...which }: Which & Pick<Fault, 'status' | 'body'> = {}) =>
      fault({ path, status, body, ...which }),
    /** The work is done at once, its reply comes late. */
    delay: (path: string, milliseconds: number, which: Which = {}) => fault({ path, delay: milliseconds, ...which }),
    /** The work is done, but the client never hears of it. */
    loseReply: (path: string, which: Which = {}) => fault({ path, lose: true, ...which }),
    clearFaults: () => ask<object>(`${url}/test/faults`, 'DELETE'),
    /** Ends the logins of a user on the server; the client still holds its token. */
    expire: (username: string) => ask<object>(`${url}/test/expire`, 'POST', { username }),
    /** Back to the demo records; nobody is logged in any more. */
    reset: () => ask<object>(`${url}/test/reset`, 'POST'),
    /** What the server was asked since its start or the last reset, oldest first. */
    requests: () => ask<ReceivedRequest[]>(`${url}/test/requests`, 'GET'),
    /** A login token for a demo account. */
    login: async (username: string, password = demoPassword) => {
      const query = new URLSearchParams({
        username: base64(username),
        password: base64(password),
        grant_type: 'password',
        encryptedType: 'A',
      });
      return (await ask<{ access_token: string }>(`${url}/uaa/oauth/token?${query}`, 'POST')).access_token;
    },
  };
}

/** A server of one's own on free ports, with fresh records. */
export async function startTestServer(buildFolder = 'dist/web') {
  const server = await startServer({ port: 0, webPort: 0, host: '127.0.0.1', buildFolder, test: true, quiet: true });
  return { ...server, ...steer(server.phoneUrl) };
}
