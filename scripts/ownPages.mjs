// Builds the client's own web pages, each as a single file, so that phones can store it next to its data.
import { mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { buildSync } from 'esbuild';
import { strToU8, zipSync } from 'fflate';

const root = resolve(dirname(fileURLToPath(import.meta.url)), '..');

/**
 * Path of each page, and the folder with its `page.html`, `page.css` and `main.ts`. To add a page, create its folder in
 * `viewers/` and add a line here. It sends messages to the client with `callClient` of `viewers/client.ts`, and
 * translates its texts with `t` of `viewers/language/texts.ts`.
 */
const pages = {
  'h5Login.html': 'viewers/login',
  'lib/bimlib/index.html': 'viewers',
  'lib/statisticslib/index.html': 'viewers/charts',
  'lib/statisticslib2/index.html': 'viewers/board',
  'lib/h5lib/graphicProgress/buildingSummary.html': 'viewers/buildingSummary',
};

const bundle = (path, define) =>
  buildSync({
    entryPoints: [path],
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    charset: 'utf8',
    define,
    // The web views of the oldest supported phones.
    target: ['chrome76', 'safari15'],
    tsconfig: join(root, 'tsconfig.json'),
  }).outputFiles[0].text;

const icon = (name) =>
  readFileSync(join(root, `node_modules/lucide-static/icons/${name}.svg`), 'utf8')
    .replace(/<!--.*?-->/gs, '')
    .replace('<svg', '<svg aria-hidden="true"')
    .replace(/\s+/g, ' ')
    .trim();

/** The translations of the texts in a page, by language. */
const packsFor = (page) =>
  Object.fromEntries(
    ['en', 'es'].map((language) => {
      const pack = JSON.parse(readFileSync(join(root, `src/core/languages/${language}.json`), 'utf8'));
      const own = Object.entries(pack).filter(([text]) => page.includes(text.replace(/_one$/, '')));
      return [language, Object.fromEntries(own)];
    }),
  );

/** With live reload the client has another origin than these pages, so it can send scripts only as messages. */
const hear = (client) => `addEventListener('message', ({ origin, data }) => {
  if (origin === ${JSON.stringify(client)}) (0, eval)(data);
});`;

// A closing tag in a string would end the script.
const scriptOf = (path, define) => bundle(path, define).replaceAll('</script', '<\\/script');

function compose(folder, client) {
  const script = scriptOf(join(folder, 'main.ts')) + (client ? hear(client) : '');
  const html = readFileSync(join(folder, 'page.html'), 'utf8');
  const packs = JSON.stringify(packsFor(html + script));
  return html
    .replace('/*style*/', () => bundle(join(folder, 'page.css')).trim())
    .replace('/*language*/', () => scriptOf(join(root, 'viewers/language/start.ts'), { packs }))
    .replace('/*script*/', () => script)
    .replace(/<!--([\w-]+)-->/g, (_, name) => icon(name));
}

const write = (file, content) => {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, content);
};

/** Writes the pages into a build. This takes a moment. */
export function buildOwnPages(buildFolder, { client } = {}) {
  for (const [address, folder] of Object.entries(pages)) {
    write(join(buildFolder, address), compose(join(root, folder), client));
  }
}

/** Pages that need the server anyway, so phones load them from there. */
const onlyOnline = ['h5Login.html', 'lib/bimlib/index.html'];

/** Packs the pages that phones store, and files that web modules use too. The same sources give the same archive. */
export function packOwnPages() {
  const built = Object.entries(pages)
    .filter(([address]) => !onlyOnline.includes(address))
    .map(([address, folder]) => [address, strToU8(compose(join(root, folder)))]);
  const fromPublic = (name) => join(root, 'public', name);
  const shared = readdirSync(fromPublic('lib'), { recursive: true })
    .map((name) => `lib/${name}`)
    .filter((name) => statSync(fromPublic(name)).isFile())
    .map((name) => [name, readFileSync(fromPublic(name))]);
  write(join(root, 'dist/ownPages.zip'), zipSync(Object.fromEntries([...built, ...shared]), { mtime: '2024-01-01' }));
}
