/*
 * Checks the addresses that the client builds for viewing files, with a client that talks to a
 * local server. One login and one choice of tenant and project serve all the tests, so they share
 * that session. `server.fail` is given status 200 throughout this suite: it sets the content of a
 * reply, not an error.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('../session/login') as typeof import('../session/login')),
  ...(require('../tenant') as typeof import('../tenant')),
  ...(require('./previewAddresses') as typeof import('./previewAddresses')),
}));

beforeAll(async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
});

const office = (address: string) => ({ status: 200, body: { data: `https://office.example/view?id=1${address}` } });
/**
 * The two addresses differ, so the tests also show that `signedURL` wins over `data`. The `%2B`
 * reveals whether a query survives being nested in another address.
 */
const signed = {
  status: 200,
  body: { signedURL: 'https://files.example/a/b.pdf?k=1&s=%2B', data: 'https://files.example/c.pdf' },
};

test('the address of an office file asks for the phone layout exactly once', async () => {
  const file = { objectId: '9', name: '交底.DOCX' };
  // Without a layout one is added, 2 is replaced by 3, and 3 must not appear twice. The upper-case
  // extension must still count as an office file.
  for (const given of ['', '&wdMobileHost=2', '&wdMobileHost=3']) {
    await server.fail('/kelvo/attachment/attachment/viewingUrl', office(given));
    expect(await client.getPreviewUrl(file)).toBe('https://office.example/view?id=1&wdMobileHost=3');
  }
});

test('PDF files open in a page that loads them from its own server', async () => {
  await server.fail('/kelvo/doc/containers/701/files/signedURL', signed);
  // `false` matters only for a file without a container, so container 701 still leads to the
  // viewer page.
  const address = new URL(
    (await client.getPreviewUrl({ containerId: '701', fileId: '7021', name: 'a.pdf' }, false)) ?? '',
  );
  expect(address.pathname).toBe('/ext/pdfviewer/web/viewer.html');
  expect(address.searchParams.get('file')).toBe(`${server.phoneUrl}/proxyKDOCOSS/a/b.pdf?k=1&s=%2B`);
});

test('the original picture is returned only on request, and a reply without an address gives none', async () => {
  const picture = { containerId: '701', fileId: '7021', name: 'a.jpg' };
  expect(await client.getPreviewUrl(picture, true, true)).toMatch(/\/files\//);
  expect(await client.getPreviewUrl(picture)).toMatch(/\/proxyKDOC\/viewing\/viewCodes\/.+\/view$/);
  // An empty body holds no view code, so the result must be undefined and not an address
  // containing "undefined".
  await server.fail('/kelvo/doc/viewing/containers/701/files/viewCode', { status: 200, body: {} });
  expect(await client.getPreviewUrl(picture)).toBeUndefined();
});

test('the page that converts files finds the file type at the end of the address', async () => {
  await server.fail('/kelvo/doc/containers/701/files/signedURL', signed);
  const address = await client.getConvertedUrl({
    containerId: '701',
    fileId: '7021',
    name: 'a.b.WPS',
    versionIndex: 3,
  });
  // The signed address already has a query, so the name is joined with `&`. Only the last
  // extension of `a.b.WPS` counts, in lower case.
  const url = Buffer.from(new URL(address ?? '').searchParams.get('url') ?? '', 'base64').toString();
  expect(url).toBe('https://files.example/a/b.pdf?k=1&s=%2B&fullfilename=701_7021_3.wps');
});
