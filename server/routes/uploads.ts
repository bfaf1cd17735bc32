import { createHash, randomBytes } from 'node:crypto';
import type { Context } from '../context';
import { fileAddress, readFile, type StoredFile, signature, storeFile, videoFrame } from '../files';
import { typeOf } from '../pages';
import { Refusal } from '../refusal';
import { get, post, Reply } from '../router';

interface Announced {
  name: string;
  length: number;
  digest?: string;
  /** Saves the record of the file. It may throw to refuse the file. */
  keep?: (stored: StoredFile) => StoredFile;
  /** The stored file. If the upload is repeated with the same code, this is returned again. */
  stored?: StoredFile;
}

/** Announced uploads. Each code is valid for one file. */
const operations = () => new Map<string, Announced>();

export function announceUpload(context: Context, file: Announced) {
  const code = `op-${randomBytes(12).toString('hex')}`;
  context.state.of(operations).set(code, file);
  return { data: code };
}

export const announcedUpload = (context: Context, code: string) => context.state.of(operations).get(code);

const announce = (context: Context) => {
  const { name, length, digest } = context.body<Announced>('name');
  return announceUpload(context, { name, length, digest });
};

/** The content of the file: the whole body, or the file in a form. */
async function receivedBytes({ request }: Context) {
  const type = request.headers['content-type'] ?? '';
  if (!type.startsWith('multipart/form-data')) return request.body;
  const form = await new Response(new Uint8Array(request.body), { headers: { 'Content-Type': type } }).formData();
  const parts = [...(form as unknown as Iterable<[string, string | Blob]>)].map(([, part]) => part);
  const file = parts.find((one) => typeof one !== 'string');
  if (!file) throw new Refusal(400, '缺少文件');
  return Buffer.from(await file.arrayBuffer());
}

async function receive(context: Context) {
  const announced = announcedUpload(context, context.query('operationCode'));
  if (!announced) throw new Refusal(403, '上传凭证无效');
  if (announced.stored) return announced.stored;
  const content = await receivedBytes(context);
  const digest = createHash('md5').update(content).digest('hex');
  if (announced.digest && announced.digest !== digest) throw new Refusal(400, '文件校验失败，请重新上传');
  const file = storeFile(context, announced.name, content);
  announced.stored = announced.keep?.(file) ?? file;
  return announced.stored;
}

/** The preview of a file. Photos are their own preview, and only videos have one besides. */
const pictureOf = (objectId: string, name: string) => {
  const [kind] = typeOf(name).split('/');
  return { image: objectId, video: videoFrame }[kind ?? ''];
};

function address(context: Context) {
  const objectId = context.query('objectId');
  const stored = readFile(context, objectId);
  if (!stored) throw new Refusal(404, '文件不存在');
  const shown = context.query('thumbnail') === 'true' ? pictureOf(objectId, stored.file.name) : objectId;
  return { data: shown ? fileAddress(context, shown) : null };
}

function content(context: Context) {
  const objectId = context.param('objectId');
  const stored = readFile(context, objectId);
  if (!stored || context.query('signature') !== signature(context, objectId)) throw new Refusal(404, '文件不存在');
  const type = typeOf(stored.file.name);
  // Uploaded files must not run as pages of this origin, or send data to other hosts.
  const closed = "sandbox; default-src 'none'; img-src data:; style-src 'unsafe-inline'";
  return new Reply(type, stored.content, {
    'Content-Security-Policy': /html|xml/.test(type) ? closed : 'sandbox',
    'Content-Disposition': `inline; filename*=UTF-8''${encodeURIComponent(stored.file.name)}`,
    'Cache-Control': 'private, max-age=86400',
    ETag: `"${stored.file.digest}"`,
    // Viewer pages run in a sandbox, where their origin is "null". The signed address already gives access, so allow
    // them to read.
    ...(context.request.headers.origin === 'null' && { 'Access-Control-Allow-Origin': '*' }),
  });
}

export const routes = [
  post('/kelvo/attachment/operationCode', announce, 'user'),
  post('/pfo/v1/upload', receive, 'everybody'),
  get('/kelvo/attachment/attachment/url', address, 'user'),
  get('/files/:objectId', content, 'everybody'),
  // The same files for pages that can only load from their own host.
  get('/proxyKDOCOSS/files/:objectId', content, 'everybody'),
];
