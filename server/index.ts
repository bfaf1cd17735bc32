/*
 * Runs two HTTP servers, one for the phone client and one for the web edition, which share one API
 * and one `State`. Each request gets its CORS headers, is read completely and converted to a
 * `Request`, and then goes to the API, next to the client's files and finally to a 404 reply. In
 * test mode `withFaults` wraps this step and can replace, delay or drop the reply. Started
 * directly, the module takes its settings from the environment.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type Answer, jsonAnswer } from './answer';
import { createApi } from './api';
import type { Request } from './context';
import { corsHeaders } from './cors';
import { withFaults } from './faults';
import { clientFile, startPage } from './pages';
import { send } from './send';
import { State } from './state';
import { welcome } from './welcome';

interface ServerOptions {
  /** Port for the phone client. 0 selects a free port. */
  port: number;
  /** Port for the web edition. */
  webPort: number;
  host?: string;
  /** Folder with the client, as `expo export` has built it. */
  buildFolder: string;
  /** Enables the addresses below /test, with which tests control this server. */
  test?: boolean;
  quiet?: boolean;
}

const largestBody = 200 * 1024 * 1024;

async function readBody(request: IncomingMessage) {
  const parts: Buffer[] = [];
  let length = 0;
  for await (const part of request) {
    length += part.length;
    // Checked before the part is kept, so the collected parts never exceed the limit. An empty
    // body gives an empty buffer, which is not mistaken for this `undefined`.
    if (length > largestBody) return undefined;
    parts.push(part);
  }
  return Buffer.concat(parts);
}

function toRequest(incoming: IncomingMessage, body: Buffer): Request {
  // Built from the host that the client used, so that file addresses made from it can be reached
  // from the client's device.
  const origin = `${incoming.headers['x-forwarded-proto'] ?? 'http'}://${incoming.headers.host}`;
  // `incoming.url` is normally just a path; the base only lets `URL` parse it, and its host is not
  // used.
  const address = new URL(incoming.url ?? '/', 'http://local');
  // A POST with the override "delete" is handled as DELETE. Other methods ignore the header.
  const override = incoming.method === 'POST' ? String(incoming.headers['x-http-method-override'] ?? '') : '';
  const method = override.toUpperCase() || (incoming.method === 'HEAD' ? 'GET' : (incoming.method ?? 'GET'));
  return { method, path: address.pathname, query: address.searchParams, headers: incoming.headers, body, origin };
}

/** Starts the local replacement for the cloud platform. Both ports use the same records. */
export async function startServer(options: ServerOptions) {
  const { host = '0.0.0.0', buildFolder, test = false, quiet = false } = options;
  const api = createApi(test);
  const unknown = new Set<string>();
  const state = new State();

  const answerTo = async (request: Request, web: boolean): Promise<Answer> => {
    const answer = await api(request, state);
    if (answer) return answer;
    if (request.method === 'GET') {
      // Any address that a browser opens as a page gets the start page if no file matches. A
      // missing script or picture usually does not ask for HTML and gets the 404 instead.
      const isPage = request.path === '/' || request.headers.accept?.includes('text/html');
      const file = request.path === '/index.html' ? undefined : await clientFile(buildFolder, request.path);
      if (file || isPage) return file ?? startPage(buildFolder, { web, test });
    }
    const name = `${request.method} ${request.path}`;
    if (!quiet && !unknown.has(name)) console.log(`Not answered by the local server: ${name}`);
    unknown.add(name);
    return jsonAnswer(404, { message: `本地服务器没有该接口：${name}` });
  };

  const handle = (web: boolean) => async (incoming: IncomingMessage, response: ServerResponse) => {
    // Set before anything is answered, so that preflight requests and the 413 reply carry them
    // too.
    for (const [name, value] of Object.entries(corsHeaders(incoming))) response.setHeader(name, value);
    if (incoming.method === 'OPTIONS') {
      response.writeHead(204).end();
      return;
    }
    const body = await readBody(incoming);
    if (!body) {
      await send(incoming, response, jsonAnswer(413, { message: '文件过大' }));
      return;
    }
    const request = toRequest(incoming, body);
    const work = () => answerTo(request, web);
    const answer = test ? await withFaults(request, state, work) : await work();
    if (answer) await send(incoming, response, answer);
    else response.destroy();
  };

  const listen = (port: number, setting: string, web: boolean) =>
    new Promise<Server>((done, fail) => {
      const server = createServer((incoming, response) => {
        // `createServer` does not wait for the promise, so errors must be caught here. Closing the
        // connection keeps the client from waiting for a reply.
        handle(web)(incoming, response).catch((error: unknown) => {
          console.error(error);
          response.destroy();
        });
      });
      // Keep connections open for a while, so that a request does not arrive while its connection is being closed.
      server.keepAliveTimeout = 60_000;
      // Rejects if the port cannot be opened. Once the server listens, the promise is settled and
      // a later call of `fail` changes nothing.
      server.on('error', fail);
      server.listen(port, host, () => done(server));
    }).catch((error: NodeJS.ErrnoException) => {
      const reason = error.code === 'EADDRINUSE' ? 'is in use' : 'cannot be used';
      throw new PortRefused(`Port ${port} ${reason}; choose another one with ${setting}=…`, { cause: error });
    });

  const close = (server: Server) =>
    new Promise<void>((done) => {
      server.close(() => done());
      // `close` alone waits for open connections, which may stay idle for up to a minute because
      // of `keepAliveTimeout`.
      server.closeAllConnections();
    });

  const phone = await listen(options.port, 'PORT', false);
  const web = await listen(options.webPort, 'WEB_PORT', true).catch(async (error: unknown) => {
    // Without this the first server would keep its port and the process running although the start
    // has failed.
    await close(phone);
    throw error;
  });
  // Asks the server for its port, because with 0 the system has chosen one.
  const address = (server: Server) => `http://localhost:${(server.address() as AddressInfo).port}`;
  const running = {
    phoneUrl: address(phone),
    webUrl: address(web),
    close: async () => {
      await Promise.all([close(phone), close(web)]);
    },
  };
  if (!quiet) console.log(welcome(running));
  return running;
}

/**
 * Marks a failure that the user can solve with another port, so only its message is printed,
 * without a stack.
 */
class PortRefused extends Error {}

if (require.main === module) {
  // With `||` below, an empty variable counts as not set. PORT=0 still works, because the text "0"
  // is not empty.
  const { PORT, WEB_PORT, HOST, BUILD_FOLDER, TEST } = process.env;
  startServer({
    port: Number(PORT || 8080),
    webPort: Number(WEB_PORT || 8081),
    host: HOST || undefined,
    buildFolder: BUILD_FOLDER || 'dist/web',
    test: TEST === '1',
  }).catch((error: unknown) => {
    console.error(error instanceof PortRefused ? error.message : error);
    process.exit(1);
  });
}
