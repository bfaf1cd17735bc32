#!/usr/bin/env node
// Draws images/*.png and the table by which the client finds them, from images/source/.
// Run it after adding an icon there: node scripts/makeIcons.mjs [NAME...]
import { spawnSync } from 'node:child_process';
import { readdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright';
import { icons } from '../images/source/icons.mjs';
import { buildPictures, pictures } from '../images/source/pictures.mjs';
import { ensureChromium, root } from './tools.mjs';

const folder = join(root, 'images');
const shown = { ...icons, ...pictures };
const drawings = { ...shown, ...buildPictures };
const wanted = process.argv.slice(2);

const browser = await chromium.launch({ executablePath: ensureChromium() });
const page = await browser.newPage();
for (const [name, { width, height, svg }] of Object.entries(drawings)) {
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  await page.setViewportSize({ width, height });
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${svg}`);
  writeFileSync(join(folder, `${name}.png`), await page.screenshot({ omitBackground: true }));
}
await browser.close();

// Files without a drawing are left from a former name.
for (const file of readdirSync(folder)) {
  if (file.endsWith('.png') && !(file.slice(0, -4) in drawings)) rmSync(join(folder, file));
}

const entries = Object.keys(shown)
  .sort()
  .map((name) => `  ${name}: require('../../images/${name}.png'),`);
writeFileSync(
  join(root, 'src/widgets/iconTable.ts'),
  `// Written by scripts/makeIcons.mjs.\nimport type { ImageSourcePropType } from 'react-native';\n\nexport const iconTable: Record<string, ImageSourcePropType> = {\n${entries.join('\n')}\n};\n`,
);
spawnSync('npx', ['biome', 'check', '--write', 'src/widgets/iconTable.ts'], { cwd: root, stdio: 'inherit' });
console.log(`${entries.length} icons`);
