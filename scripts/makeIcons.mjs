#!/usr/bin/env node
// Renders the client's icons from images/source/, and writes the tables by which the client finds them.
// Run it after adding an icon there: node scripts/makeIcons.mjs [NAME...]
import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { icons } from '../images/source/icons.mjs';
import { buildPictures, pictures } from '../images/source/pictures.mjs';
import { ensureChromium, root, run } from './tools.mjs';

const wanted = process.argv.slice(2);
const browser = await chromium.launch({ executablePath: ensureChromium() });
const page = await browser.newPage();

async function draw(drawings, folder) {
  mkdirSync(folder, { recursive: true });
  for (const [name, { width, height, svg }] of Object.entries(drawings)) {
    if (wanted.length > 0 && !wanted.includes(name)) continue;
    await page.setViewportSize({ width, height });
    await page.setContent(`<style>body{margin:0}svg{display:block}</style>${svg}`);
    writeFileSync(join(folder, `${name}.png`), await page.screenshot({ omitBackground: true }));
  }
  // Delete icons that no longer have a source, for example after renaming one.
  for (const file of readdirSync(folder)) {
    if (file.endsWith('.png') && !(file.slice(0, -4) in drawings)) rmSync(join(folder, file));
  }
}

// Browsers load the icons by name from public/. One module for each icon would make the first page much larger.
const folder = join(root, 'public/icons');
const named = { ...icons, ...pictures };
await draw(named, folder);
await draw(buildPictures, join(root, 'images'));
await browser.close();

const names = Object.keys(named).sort();
const head = `// Written by scripts/makeIcons.mjs, one name a line, so that two people can add icons at the same time.
import type { ImageSourcePropType } from 'react-native';
`;
const tables = {
  'src/widgets/icons/iconTable.ts': `${head}
export const iconTable: Record<string, ImageSourcePropType> = {
${names.map((name) => `  ${name}: require('../../../public/icons/${name}.png'),`).join('\n')}
};
`,
  'src/widgets/icons/iconTable.web.ts': `${head}import { clientRecord } from '#/platform/client';

const names = \`
${names.join('\n')}
\`;

/** Browsers cache an icon until the version in its address changes. */
const addressOf = (name: string) => \`/icons/\${name}.png?\${clientRecord.icons}\`;

export const iconTable: Record<string, ImageSourcePropType> = Object.fromEntries(
  names
    .trim()
    .split('\\n')
    .map((name) => [name, { uri: addressOf(name) }]),
);
`,
};
for (const [path, text] of Object.entries(tables)) writeFileSync(join(root, path), text);
await run('biome', ['check', '--write', ...Object.keys(tables)]);
console.log(`${names.length} icons`);
