import '#/platform/testing/browserStorage';
import { startTestServer } from '../../../server/testHelpers';

/** The page and window that the client's modules listen to when they load. */
const page = Object.assign(new EventTarget(), {
  visibilityState: 'visible',
  documentElement: { style: { setProperty: () => undefined } },
});
Object.assign(globalThis, {
  document: page,
  // A test is the only window; an open channel to others would keep Jest from ending.
  BroadcastChannel: undefined,
  addEventListener: page.addEventListener.bind(page),
  removeEventListener: page.removeEventListener.bind(page),
  dispatchEvent: page.dispatchEvent.bind(page),
});

/**
 * A local server for one test file. The client fixes its server's address when it loads, so load its modules only after
 * this, with `require`.
 */
export const startServerForClient = async () => {
  const server = await startTestServer();
  Object.assign(globalThis, { clientRecord: { baseUrl: server.phoneUrl } });
  return server;
};
