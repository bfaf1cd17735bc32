/*
 * Checks requests, downloads and uploads end to end against a real HTTP server that runs in the
 * same process. The address of a request picks one of the `routes`, which echo, refuse, stay
 * silent or pause halfway. The server notes every address in `requests`, and a paused response
 * ends when the test calls `release`. The record and the stored files are emptied before each
 * test, while the server runs through them all.
 */
import { createServer, type IncomingMessage, type RequestListener, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { send } from '#/platform/http';
import { readDir, readFile, writeFile } from '#/platform/storage/files';
import { download, stopDownload, upload } from '#/platform/transfer';
import { emptyBrowserStorage } from './testing/browserStorage';

/**
 * Joins the chunks before decoding them, because a Chinese character takes three bytes and may be
 * split between two chunks.
 */
const bodyOf = async (request: IncomingMessage) => {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part);
  return Buffer.concat(parts).toString();
};

/** Responses of slow addresses end when the test calls `release`. */
let release: () => void;
let requests: string[];

const routes: Record<string, RequestListener> = {
  '/echo': async (request, response) => {
    response.writeHead(201, { 'X-Kind': 'echo', 'Content-Type': 'application/json' });
    response.end(
      JSON.stringify({ method: request.method, body: await bodyOf(request), type: request.headers['x-type'] }),
    );
  },
  '/refused': (_request, response) => response.writeHead(403).end('没有权限'),
  '/login': (_request, response) => response.writeHead(200, { 'Content-Type': 'text/html' }).end('<html>'),
  '/silent': () => undefined,
  '/slow': (_request, response) => {
    // The length announces both halves, so the client knows the total from the start and cannot
    // take the first 100,000 bytes for the whole file.
    response.writeHead(200, { 'Content-Length': 200_000 });
    response.write('a'.repeat(100_000));
    release = () => response.end('b'.repeat(100_000));
  },
};

let server: Server;
let base: string;

// Port 0 lets the system choose a free port. It is known only once the server listens, so `base`
// is set there and the tests wait for `done`.
beforeAll((done) => {
  server = createServer((request, response) => {
    requests.push(request.url ?? '');
    routes[request.url ?? '']?.(request, response);
  }).listen(0, '127.0.0.1', () => {
    base = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
    done();
  });
});
beforeEach(() => {
  requests = [];
  emptyBrowserStorage();
});
// `close` calls back only after the connections have ended, so the ones still open are cut first.
afterAll((done) => {
  server.closeAllConnections();
  server.close(done);
});

/**
 * Checks again every 5 ms. It has no limit of its own: if the condition never holds, the test
 * fails by its own timeout.
 */
const until = async (done: () => unknown) => {
  while (!done()) await new Promise((resolve) => setTimeout(resolve, 5));
};

describe('a request', () => {
  it('returns the response, whose body can be read several times and in every form', async () => {
    const answer = await send({ url: `${base}/echo`, method: 'PUT', headers: { 'X-Type': 'a' }, body: '提交' });
    // Compared as a string below, so the keys must stand in the order in which the echo route
    // writes them.
    const text = '{"method":"PUT","body":"提交","type":"a"}';
    expect([answer.status, answer.headers['x-kind'], answer.url]).toEqual([201, 'echo', `${base}/echo`]);
    expect(await answer.json()).toEqual(JSON.parse(text));
    expect(await answer.text()).toBe(text);
    expect(await answer.text()).toBe(text);
    expect(await answer.base64()).toBe(Buffer.from(text).toString('base64'));
    // The size counts bytes, not characters: the two characters of the body take six bytes.
    expect((await answer.blob()).size).toBe(Buffer.byteLength(text));
  });

  it('resolves when the server responds with an error status', async () => {
    const answer = await send({ url: `${base}/refused` });
    expect([answer.status, await answer.text()]).toEqual([403, '没有权限']);
  });

  it('does not time out when the device was too busy to process the response', async () => {
    const answer = send({ url: `${base}/echo`, timeout: 400 });
    // The loop blocks this thread, and with it the server, for 1000 ms. The timer due at 400 ms
    // therefore runs more than 500 ms late, and `limitsOf` grants another 500 ms instead of giving
    // up. The response arrives in that time.
    const end = performance.now() + 1000;
    while (performance.now() < end);
    expect((await answer).status).toBe(201);
  });

  it('rejects only when there is no response, and gives the reason', async () => {
    const stopper = new AbortController();
    const cancelled = send({ url: `${base}/silent`, signal: stopper.signal });
    // Aborts after a short wait, so that the request is already under way when it is cancelled.
    setTimeout(() => stopper.abort(), 20);
    await expect(cancelled).rejects.toMatchObject({ name: 'NoAnswer', reason: 'cancelled' });
    await expect(send({ url: `${base}/silent`, timeout: 30 })).rejects.toMatchObject({ reason: 'timeout' });
    // No timeout or signal is set here, so only the failed connection can decide the reason.
    await expect(send({ url: 'http://127.0.0.1:1/' })).rejects.toMatchObject({ reason: 'network' });
  });
});

describe('a download', () => {
  it('is shared by several callers that want the same file, which appears only when it is complete', async () => {
    // Collects the length from `onBegin` as a number, then the progress reports as strings such as
    // "100000/200000".
    const heard: unknown[] = [];
    const request = { url: `${base}/slow`, path: '/temp/a.bin' };
    const first = download({
      ...request,
      onBegin: ({ contentLength }) => heard.push(contentLength),
      onProgress: (done, total) => heard.push(`${done}/${total}`),
    });
    const second = download(request);
    // Two entries mean that the download has begun and some bytes have arrived. The directory must
    // still look empty then, as half a file may not be visible.
    await until(() => heard.length > 1);
    expect(await readDir('/temp')).toEqual([]);
    release();
    expect(await Promise.all([first.done, second.done])).toEqual(Array(2).fill({ status: 200, bytesWritten: 200_000 }));
    expect(await readFile('/temp/a.bin')).toBe('a'.repeat(100_000) + 'b'.repeat(100_000));
    // Only the first and last entries are compared, because the number of reports between them
    // depends on how the bytes arrive. One request for two callers proves that they shared it.
    expect([heard[0], heard.at(-1), requests.length]).toEqual([200_000, '200000/200000', 1]);
  });

  it('continues for the others when one caller stops it', async () => {
    const request = { url: `${base}/slow`, path: '/temp/a.bin' };
    const [first, second] = [download(request), download(request)];
    await until(() => requests.length);
    // The second caller still waits for the file, so this may reject the first promise but not end
    // the transfer.
    stopDownload(first.id);
    await expect(first.done).rejects.toThrow('下载已取消');
    await until(() => release);
    release();
    expect((await second.done).bytesWritten).toBe(200_000);
  });

  it('leaves the old file as it was when it fails or is stopped', async () => {
    await writeFile('/temp/a.bin', 'old');
    const refused = download({ url: `${base}/refused`, path: '/temp/a.bin' });
    await expect(refused.done).rejects.toMatchObject({ message: '下载失败, statusCode: 403', status: 403 });
    // The login page of a public Wi-Fi arrives with status 200 in place of the file.
    await expect(download({ url: `${base}/login`, path: '/temp/a.pdf' }).done).rejects.toThrow('下载失败');
    let begun = false;
    const stopped = download({
      url: `${base}/slow`,
      path: '/temp/a.bin',
      onProgress: () => {
        begun = true;
      },
    });
    // Waits for the first bytes, so the stop comes in the middle of the transfer. The second half
    // is never released here.
    await until(() => begun);
    stopDownload(stopped.id);
    await expect(stopped.done).rejects.toThrow('下载已取消');
    // The one entry of 3 bytes is the text "old": neither the refused nor the stopped download
    // replaced it, and the login page left no file behind.
    expect((await readDir('/temp')).map((entry) => entry.size)).toEqual([3]);
  });
});

describe('an upload', () => {
  it('sends a stored file as the whole body or as part of a form', async () => {
    await writeFile('/documents/a.txt', '照片');
    const file = { path: '/documents/a.txt', name: 'a.txt' };
    const alone = await upload({ url: `${base}/echo`, method: 'PUT', file }).done;
    expect(await alone.json()).toMatchObject({ method: 'PUT', body: '照片' });
    const form = await upload({ url: `${base}/echo`, file, fields: { code: '7' } }).done;
    const { body } = await form.json<{ body: string }>();
    // In a form, an empty line separates the headers of a part from its value, and `\s+` spans it.
    expect(body).toMatch(/name="code"\s+7/);
    // `[^照]+` skips the remaining headers of the part up to the first character of the file's
    // content.
    expect(body).toMatch(/name="file"; filename="a.txt"[^照]+照片/);
  });

  it('fails when the server refuses it', async () => {
    // The content is passed directly as a Blob here, not by a path. Unlike `send`, which resolves
    // with a 403, an upload rejects.
    const { done } = upload({ url: `${base}/refused`, file: { file: new Blob(['x']), name: 'x' } });
    await expect(done).rejects.toMatchObject({ status: 403 });
  });
});
