/*
 * Checks that `fetchNativeRaw` gives a page Base64 for binary content, but a JSON record
 * unchanged.
 */
import '#/platform/testing/browserStorage';
import { storedAnswer } from '#/transport/textAnswer';
import { fetchNativeRaw } from '#/transport/webRequests';
import type { PageView } from './PageView';
import { requests } from './plugins/requests';

jest.mock('#/transport/webRequests', () => ({ fetchNative: jest.fn(), fetchNativeRaw: jest.fn() }));

/**
 * The bytes 0x89 and 0xff are not valid UTF-8 here, so `text()` decodes each to U+FFFD.
 */
const picture = Uint8Array.of(0x89, 0x50, 0x4e, 0x47, 0xff);
/**
 * Contains a real U+FFFD, so that character alone must not make a reply count as binary.
 */
const record = { name: '梁\uFFFD' };

test.each<[string, object, unknown]>([
  [
    'a picture as Base64',
    {
      text: async () => new TextDecoder().decode(picture),
      base64: async () => Buffer.from(picture).toString('base64'),
    },
    'iVBOR/8=',
  ],
  ['a record as it is, though somebody has typed a character that was lost', storedAnswer({ data: record }), record],
])('a web module gets %s', async (_what, reply, answer) => {
  jest.mocked(fetchNativeRaw).mockResolvedValue(reply as never);
  expect(await requests.fetchNativeRaw?.run({ req: { url: '/of-others' } }, {} as PageView)).toEqual(answer);
});
