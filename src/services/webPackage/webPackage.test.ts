/*
 * Runs the version lookup against a local HTTP server and checks when the stored file stands in
 * for the reply. One variable holds the next reply, and the calls share one file, so their order
 * matters.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import '#/transport/testing/localServer';
import { folders, readFile } from '#/platform/storage/files';
import { getModuleH5PackageVersion } from './index';

let answer: [status: number, body: string];
let server: Server;
let base: string;

beforeAll((done) => {
  server = createServer((_request, response) => response.writeHead(answer[0]).end(answer[1]));
  // Port 0 lets the system pick a free one, which is known only once listening starts.
  server.listen(0, () => {
    base = `http://localhost:${(server.address() as AddressInfo).port}`;
    done();
  });
});
afterAll((done) => {
  server.closeAllConnections();
  server.close(done);
});

test('the last valid version file is used until a new one can be read', async () => {
  const path = `${folders.library}/version.json`;
  const version = (status: number, body: string) => {
    answer = [status, body];
    return getModuleH5PackageVersion(base, 'app-md/version.json', path);
  };
  expect(await version(404, '')).toBeUndefined();
  expect(await version(200, '{"version":"1.0.3"}')).toBe('1.0.3');
  // The body is valid JSON, so only the status can rule it out.
  expect(await version(500, '{"version":"9"}')).toBe('1.0.3');
  expect(await version(200, '<html>login of the hotel</html>')).toBe('1.0.3');
  expect(await readFile(path)).toBe('{"version":"1.0.3"}');
  expect(await version(200, '{"version":"1.1.0"}')).toBe('1.1.0');
});
