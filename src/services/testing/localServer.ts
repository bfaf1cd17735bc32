import '#/platform/testing/browserStorage';
import { startTestServer } from '../../../server/testHelpers';

/**
 * A local server for one test file. The client fixes its server's address when it loads, so load its modules only after
 * this, with `require`.
 */
export const startServerForClient = async () => {
  const server = await startTestServer();
  Object.assign(globalThis, { clientRecord: { baseUrl: server.phoneUrl } });
  return server;
};
