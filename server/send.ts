/*
 * Writes an answer to the HTTP response and saves transfer where it can. An unchanged file ends
 * early with 304; otherwise the body is cut to a requested range or compressed, never both,
 * because ranges are served only for types that are not worth packing. The length is set last,
 * from the final body.
 */
import { createHash } from 'node:crypto';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Answer } from './answer';

const worthPacking = /^(text\/|application\/(json|javascript|wasm)|image\/svg)/;
const packers = {
  br: (body: Buffer) => promisify(brotliCompress)(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }),
  gzip: (body: Buffer) => promisify(gzip)(body),
};
type Encoding = keyof typeof packers;

/** Compressed files by ETag, so that each is compressed only once. */
const packed = new Map<string, Promise<Buffer>>();

function pack(body: Buffer, encoding: Encoding, tag: string | undefined) {
  // Without a tag, the result is not kept, so changing answers do not fill the map.
  if (!tag) return packers[encoding](body);
  // The hash separates different bodies that carry the same tag.
  const key = `${encoding} ${tag} ${createHash('sha1').update(body).digest('hex')}`;
  const known = packed.get(key) ?? packers[encoding](body);
  // Stores the promise before it is finished, so that simultaneous requests share one compression.
  packed.set(key, known);
  return known;
}

function acceptedEncoding(request: IncomingMessage): Encoding | undefined {
  const accepted = request.headers['accept-encoding'] ?? '';
  // The order of the list decides: br is taken if the client names both.
  return (['br', 'gzip'] as const).find((one) => new RegExp(`\\b${one}\\b`).test(String(accepted)));
}

/** Parses a range request. Players need them to start a video and to jump within it. */
function part(range: string | undefined, length: number) {
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(range ?? '') ?? [];
  if (!from && !to) return undefined;
  // Without a start, the number counts from the end: bytes=-200 of 1000 bytes gives 800 to 999.
  const start = from ? Number(from) : Math.max(0, length - Number(to));
  // The end is inclusive and limited to the last byte: bytes=900-2000 of 1000 gives 900 to 999.
  const end = from && to ? Math.min(Number(to), length - 1) : length - 1;
  // A start beyond the end, such as bytes=1000- of 1000 bytes, is ignored, and the whole body is
  // sent.
  return start <= end ? { start, end } : undefined;
}

export async function send(request: IncomingMessage, response: ServerResponse, answer: Answer) {
  const headers: Record<string, string> = { 'X-Content-Type-Options': 'nosniff', ...answer.headers };
  const type = headers['Content-Type'] ?? '';
  let body: Buffer = Buffer.from(answer.body);
  let { status } = answer;

  if (headers.ETag && request.headers['if-none-match'] === headers.ETag) {
    response.writeHead(304, headers).end();
    return;
  }
  const range = status === 200 && !worthPacking.test(type) ? part(request.headers.range, body.length) : undefined;
  if (range) {
    status = 206;
    headers['Content-Range'] = `bytes ${range.start}-${range.end}/${body.length}`;
    // The end of subarray is exclusive, hence the added 1.
    body = body.subarray(range.start, range.end + 1);
  }
  const encoding = acceptedEncoding(request);
  if (encoding && body.length > 1024 && worthPacking.test(type)) {
    body = await pack(body, encoding, headers.ETag);
    headers['Content-Encoding'] = encoding;
    headers.Vary = 'Accept-Encoding, Origin';
  }
  headers['Content-Length'] = String(body.length);
  // HEAD receives the same headers, including the length, but no body.
  response.writeHead(status, headers).end(request.method === 'HEAD' ? undefined : body);
}
