/*
 * Runs `sendByXhr` on React Native's own XMLHttpRequest, with the native module below it replaced,
 * so the test can play the phone that gives up.
 */
import { sendByXhr } from './httpXhr';

const native = jest.requireActual('react-native/Libraries/Network/RCTNetworking').default;
const { default: PhoneRequest } = jest.requireActual('react-native/Libraries/Network/XMLHttpRequest');

test('a request ends when the phone itself gives up, as iPhones do after a minute of silence', async () => {
  const listeners: Record<string, (args: unknown[]) => void> = {};
  Object.assign(globalThis, { XMLHttpRequest: PhoneRequest });
  jest.spyOn(native, 'addListener').mockImplementation((name, listener) => {
    Object.assign(listeners, { [name as string]: listener });
    return { remove: () => undefined };
  });
  jest.spyOn(native, 'sendRequest').mockImplementation((...args) => {
    const didCreateRequest = args[8] as (id: number) => void;
    didCreateRequest(1);
    // The request must know its id first, as it ignores events for others. The final `true` marks
    // the error as a timeout. No `timeout` was requested, so no timer of `limitsOf` can cause the
    // rejection.
    listeners.didCompleteNetworkResponse?.([1, 'The request timed out.', true]);
  });
  await expect(sendByXhr({ url: 'https://site.example/report' })).rejects.toMatchObject({ reason: 'timeout' });
});
