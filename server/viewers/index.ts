import { readFile } from 'node:fs/promises';
import { dirname, extname, join } from 'node:path';
import { build } from 'esbuild';
import { typeOf } from '../pages';
import { Refusal } from '../refusal';
import { Reply } from '../router';

const kinds = {
  pdf: ['pdf'],
  word: ['docx'],
  sheet: ['xlsx', 'xls', 'csv'],
  slides: ['pptx'],
  text: ['txt', 'log', 'md', 'json', 'xml'],
  picture: ['png', 'jpg', 'jpeg', 'gif', 'bmp', 'webp', 'svg'],
};

const kindOf = (name: string) => {
  const ending = extname(name).slice(1).toLowerCase();
  return Object.entries(kinds).find(([, endings]) => endings.includes(ending))?.[0];
};

const escaped = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

const style = `body{margin:0;padding:12px;font:16px/1.6 system-ui,sans-serif;color:#222;background:#f2f3f5}
canvas{display:block;width:100%;max-width:900px;margin:0 auto 12px;background:#fff}
pre{white-space:pre-wrap;overflow-wrap:anywhere;margin:0;font:inherit}img{display:block;max-width:100%;margin:auto}
table{border-collapse:collapse;background:#fff}td{border:1px solid #ccc;padding:4px 10px;white-space:nowrap}
section{margin:0 auto 12px;max-width:960px;overflow:hidden;background:#fff}.note,body[data-file]:not([data-state]):not(:has(.note))::before{display:block;text-align:center;padding:30vh 0}
body[data-file]:not([data-state]):not(:has(.note))::before{content:'正在加载…'}
article,.docx{padding:16px!important;background:#fff;max-width:900px;margin:auto;min-height:0!important}
.docx article{width:100%;box-sizing:border-box;padding:0!important;overflow-x:auto}.docx img{max-width:100%;height:auto!important}`;

const pageOf = (
  file: string,
  name: string,
  kind = kindOf(name),
) => `<!doctype html><html lang="zh"><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1"><base target="_blank"><title>${escaped(name)}</title><style>${style}</style>
<body data-file="${escaped(file)}" data-name="${escaped(name)}">${
  kind ? `<script src="/viewers/${kind}.js"></script>` : '<p class="note">此类文件无法在线预览，请下载后查看</p>'
}`;

/**
 * The policy for a page that shows one file. Files come from strangers and are parsed by third-party libraries. So even
 * in its own tab, the page has no access to this origin, runs only the viewer's scripts, and loads nothing from other
 * hosts, such as a fake login. Links open in a new tab.
 */
const policyOf = (origin: string) =>
  [
    'sandbox allow-scripts allow-popups allow-popups-to-escape-sandbox',
    `default-src ${origin} blob: data: 'unsafe-inline'`,
    `script-src ${origin}/viewers/ blob: 'wasm-unsafe-eval'`,
    "frame-src 'none'",
  ].join('; ');

export const viewerPage = (origin: string, ...file: Parameters<typeof pageOf>) =>
  new Reply('text/html; charset=utf-8', pageOf(...file), { 'Content-Security-Policy': policyOf(origin) });

const scripts = new Map<string, Promise<string>>();

/** The script is built when the first file of its type is opened. */
const scriptOf = (kind: string): Promise<string> => {
  const known = scripts.get(kind);
  if (known) return known;
  const made = build({
    entryPoints: [join(__dirname, 'kinds', `${kind}.ts`)],
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    target: 'es2022',
    logLevel: 'silent',
    define: { 'import.meta.url': 'location.href' },
  }).then(({ outputFiles }) => outputFiles[0]?.text ?? '');
  scripts.set(kind, made);
  // Allow another attempt.
  made.catch(() => scripts.delete(kind));
  return made;
};

const pdfFolder = dirname(require.resolve('pdfjs-dist/package.json'));

const lasting = { 'Cache-Control': 'public, max-age=3600', 'Access-Control-Allow-Origin': '*' };

export async function viewerScript(name: string): Promise<Reply> {
  const kind = name.replace(/\.js$/, '');
  if (kind !== 'pdfWorker' && !Object.hasOwn(kinds, kind)) throw new Refusal(404, '文件不存在');
  return new Reply('text/javascript; charset=utf-8', await scriptOf(kind), lasting);
}

/** Fonts and character maps that PDF files use but do not contain. */
export async function pdfPart(folder: string, name: string): Promise<Reply> {
  const isKnown = ['cmaps', 'standard_fonts', 'wasm'].includes(folder) && /^[\w.-]+$/.test(name);
  const content = isKnown ? await readFile(join(pdfFolder, folder, name)).catch(() => undefined) : undefined;
  if (!content) throw new Refusal(404, '文件不存在');
  return new Reply(typeOf(name), content, lasting);
}
