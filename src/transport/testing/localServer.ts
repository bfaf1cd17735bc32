import '#/platform/testing/browserStorage';
import { startTestServer } from '../../../server/testHelpers';

/**
 * Starts a local server for one test file. The client reads its server's address while loading, so load its modules
 * afterwards, with `require`.
 */
export const startServerForClient = async () => {
  const server = await startTestServer();
  Object.assign(globalThis, { clientRecord: { baseUrl: server.phoneUrl } });
  return server;
};

type Server = Awaited<ReturnType<typeof startServerForClient>>;

/**
 * Provides a local server and the client's modules for one test file. `load` requires them once the server is running.
 * Both records are filled before the first test.
 */
export const clientAndServer = <Client extends object>(load: () => Client) => {
  const server = {} as Server;
  const client = {} as Client;
  beforeAll(async () => {
    Object.assign(server, await startServerForClient());
    Object.assign(client, load());
  });
  afterAll(() => server.close());
  return { server, client };
};
