// Builds the client's own page for models and drawings: one file, which a package on a phone can carry beside its data.
const { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } = require('node:fs');
const { dirname, join } = require('node:path');
const { buildSync } = require('esbuild');

const root = join(__dirname, '..');
const sources = join(root, 'viewers');
const result = join(root, 'public/lib/bimlib/index.html');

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

exports.buildViewerPage = () => {
  // A closing tag in a text of the script would end it.
  const script = bundle('main.ts').replaceAll('</script', '<\\/script');
  const page = readFileSync(join(sources, 'page.html'), 'utf8')
    .replace('/*style*/', () => bundle('page.css').trim())
    .replace('/*script*/', () => script)
    .replace(/<!--([\w-]+)-->/g, (_, name) => icon(name));
  if (existsSync(result) && readFileSync(result, 'utf8') === page) return;
  mkdirSync(dirname(result), { recursive: true });
  // Whoever reads it meanwhile gets a whole page.
  writeFileSync(`${result}.${process.pid}`, page);
  renameSync(`${result}.${process.pid}`, result);
};
