// Builds the client's own page for models and drawings: one file, which a package on a phone can carry beside its data.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { buildSync } from 'esbuild';

const root = resolve(dirname(fileURLToPath(import.meta.url)), '..');
const sources = join(root, 'viewers');

const bundle = (name) =>
  buildSync({
    entryPoints: [join(sources, name)],
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    // The web views of the oldest phones.
    target: ['chrome100', 'safari15'],
    tsconfig: join(root, 'tsconfig.json'),
  }).outputFiles[0].text;

const icon = (name) =>
  readFileSync(join(root, `node_modules/lucide-static/icons/${name}.svg`), 'utf8')
    .replace(/<!--.*?-->/gs, '')
    .replace('<svg', '<svg aria-hidden="true"')
    .replace(/\s+/g, ' ')
    .trim();

/** With live reload the client stands at an address of its own, from where scripts only come as messages. */
const hear = (client) => `addEventListener('message', ({ origin, data }) => {
  if (origin === ${JSON.stringify(client)}) (0, eval)(data);
});`;

/** Writes the page into a build; it takes a moment. */
export function buildViewerPage(buildFolder, { client } = {}) {
  // A closing tag in a text of the script would end it.
  const script = bundle('main.ts').replaceAll('</script', '<\\/script');
  const page = readFileSync(join(sources, 'page.html'), 'utf8')
    .replace('/*style*/', () => bundle('page.css').trim())
    .replace('/*script*/', () => (client ? script + hear(client) : script))
    .replace(/<!--([\w-]+)-->/g, (_, name) => icon(name));
  const folder = join(buildFolder, 'lib/bimlib');
  mkdirSync(folder, { recursive: true });
  writeFileSync(join(folder, 'index.html'), page);
}
