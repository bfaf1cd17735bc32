import { createHash } from 'node:crypto';
import { readFile, stat } from 'node:fs/promises';
import { extname, join, resolve, sep } from 'node:path';
import type { Answer } from './answer';
import { demoPassword } from './data/accounts';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
  '.ttf': 'font/ttf',
  '.otf': 'font/otf',
  '.wasm': 'application/wasm',
  '.mp4': 'video/mp4',
  '.mov': 'video/quicktime',
  '.webm': 'video/webm',
  '.zip': 'application/zip',
};

export const typeOf = (name: string) => types[extname(name).toLowerCase()] ?? 'application/octet-stream';

/**
 * Files that never change at their address: names with a digest from the build, and icons with a version in the query.
 */
const lasting = /[.-][0-9a-f]{16,}\.|^\/icons\//;

/** A file of the built client. Undefined if it does not exist or is outside the folder. */
export async function clientFile(folder: string, path: string): Promise<Answer | undefined> {
  const root = resolve(folder);
  let file: string;
  try {
    file = join(root, decodeURIComponent(path));
  } catch {
    return undefined;
  }
  const hidden = /(^|[\\/])\./.test(file.slice(root.length));
  if (!file.startsWith(root + sep) || hidden || file.includes('\0')) return undefined;

  const found = await stat(file).catch(() => undefined);
  if (!found?.isFile()) return undefined;
  const cache = lasting.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache';
  return {
    status: 200,
    headers: {
      'Content-Type': typeOf(file),
      'Cache-Control': cache,
      ETag: `"${found.size.toString(36)}-${Math.round(found.mtimeMs).toString(36)}"`,
    },
    body: await readFile(file),
  };
}

const howToBuild = `<!doctype html><html lang="zh"><meta charset="utf-8"><title>尚未构建</title>
<body style="font:16px/1.6 sans-serif;margin:3em"><h1>客户端尚未构建</h1>
<p>请在项目目录运行 <code>npm start</code>，然后刷新本页。</p>
<p>The client is not built yet: run <code>npm start</code> in the project's folder and reload this page.</p>`;

/** The start page, with a script that configures the client before its own scripts run. */
export async function startPage(folder: string, client: { web: boolean; test: boolean }): Promise<Answer> {
  const page = await readFile(join(folder, 'index.html'), 'utf8').catch(() => undefined);
  const record = `{"web":${client.web},"edition":"standard","baseUrl":location.origin,"test":${client.test}}`;
  // The client reads preset values from this global variable.
  const preset = `{"CONFIG_ACCESS_MD5":"${createHash('md5').update(demoPassword).digest('hex')}"}`;
  const script = `<script>globalThis.clientRecord=${record};globalThis.storage=${preset}</script>`;
  return {
    // Status 200 even without a build, because the client treats any other status as "no network".
    status: 200,
    headers: {
      'Content-Type': 'text/html; charset=utf-8',
      'Cache-Control': 'no-cache',
      // Prevents clickjacking: other sites cannot show the client in a frame.
      'Content-Security-Policy': "frame-ancestors 'self'",
    },
    body: page?.replace(/<head[^>]*>/i, (head) => head + script) ?? howToBuild,
  };
}
