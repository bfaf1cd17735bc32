import { createHash, createHmac, randomBytes } from 'node:crypto';
import { extname } from 'node:path';
import type { Context } from './context';
import { sampleContent } from './data/documents/samples';
import { sitePhoto } from './pictures';

export interface StoredFile {
  objectId: string;
  name: string;
  extension: string;
  length: number;
  digest: string;
  lastModified: number;
  uploadTime: number;
  /** Number of the document's revision. */
  versionIndex?: number;
}

interface Entry {
  file: StoredFile;
  content: Buffer;
}

const entry = (objectId: string, name: string, content: Buffer, time: number): Entry => ({
  content,
  file: {
    objectId,
    name,
    extension: extname(name).slice(1).toLowerCase(),
    length: content.length,
    digest: createHash('md5').update(content).digest('hex'),
    lastModified: time,
    uploadTime: time,
  },
});

/** This server cannot decode videos, so all of them have the same preview picture. */
export const videoFrame = 'ob-video-frame';

/** The object storage, with some photos and a document for the demo records. */
const storage = (startedAt: number) =>
  new Map<string, Entry>(
    [
      entry('ob-1', '梁底露筋.png', sitePhoto([176, 140, 110]), startedAt),
      entry('ob-2', '整改后.png', sitePhoto([150, 170, 150]), startedAt),
      entry('ob-3', '临边防护.png', sitePhoto([210, 160, 60]), startedAt),
      entry('ob-plan', '样板验收方案.pdf', sampleContent('pdf'), startedAt),
      entry(videoFrame, '视频画面.png', sitePhoto([90, 120, 170]), startedAt),
    ].map((one) => [one.file.objectId, one]),
  );

export const readFile = (context: Context, objectId: string) => context.state.of(storage).get(objectId);

export function storeFile(context: Context, name: string, content: Buffer): StoredFile {
  const stored = entry(`ob-${randomBytes(8).toString('hex')}`, name, content, Date.now());
  context.state.of(storage).set(stored.file.objectId, stored);
  return stored.file;
}

const signatureKey = () => randomBytes(16);

export const signature = (context: Context, objectId: string) =>
  createHmac('sha256', context.state.of(signatureKey)).update(objectId).digest('hex').slice(0, 32);

/** An address that needs no login, as pictures and players require, but contains a signature that cannot be guessed. */
export const fileAddress = (context: Context, objectId: string) =>
  `${context.request.origin}/files/${objectId}?signature=${signature(context, objectId)}`;
