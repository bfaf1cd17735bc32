/*
 * Checks which address is shown for a PDF passed in by the surrounding page: one on the server is
 * wrapped in the viewer page, one on the device keeps its address.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/hosts') as typeof import('#/core/hosts')),
  ...(require('./pages') as typeof import('./pages')),
}));

const shownFor = async (uri: string) => {
  const { source } = Object(await client.loadPassedAddress({ type: 'custom_url', source: { uri } }));
  return new URL(source.uri);
};

test('a PDF file of the server opens in the PDF viewer under its own address', async () => {
  const file = `${server.phoneUrl}/h5/board/guide.pdf?k=1`;
  // Reading the parameter back decodes it, so equality shows that the file's own query went
  // through whole.
  const page = await shownFor(file);
  expect([page.pathname, page.searchParams.get('file')]).toEqual(['/ext/pdfviewer/web/viewer.html', file]);
});

test('a PDF file on the device is shown directly, because the viewer of the server cannot load it', async () => {
  const device = 'http://127.0.0.1:19807';
  // Trusting this host does not make it the server's own, so the address must stay unwrapped.
  client.trustModule(device);
  expect(String(await shownFor(`${device}/files/guide.pdf`))).toBe(`${device}/files/guide.pdf`);
});
