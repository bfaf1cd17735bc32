import '#/platform/testing/browserStorage';
import { NoAnswer, send } from '#/platform/http';
import * as network from '#/platform/network';
import { textAnswer } from '#/transport/textAnswer';
import { getFileUploadInfo } from './tasks';

jest.mock('#/platform/http', () => ({ ...jest.requireActual('#/platform/http'), send: jest.fn() }));

afterEach(() => jest.useRealTimers());

test('a task with a document does not wait forever if the network ends while the document is copied', async () => {
  jest.useFakeTimers();
  jest.spyOn(network, 'isServerResponding').mockResolvedValue(false);
  jest
    .mocked(send)
    .mockImplementation(({ url, signal }) =>
      url.includes('/copyObjects')
        ? new Promise((_done, fail) => signal?.addEventListener('abort', () => fail(new NoAnswer('cancelled'))))
        : Promise.resolve(textAnswer(200, '{"data":"op-1","signedURL":"https://files.example/1"}')),
    );
  let outcome: unknown;
  getFileUploadInfo({ workspaceId: 501, fileId: 1, name: 'a.pdf' }).catch((error) => {
    outcome = error;
  });
  await jest.advanceTimersByTimeAsync(60_000);
  expect(outcome).toMatchObject({ OffNetWork: true });
});
