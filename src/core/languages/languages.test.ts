import { readdirSync, readFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { type ParserOptions, parse } from '@babel/parser';
import type { LanguagePack } from '../i18n';
import en from './en.json';
import es from './es.json';

const root = join(__dirname, '../../..');
const options: ParserOptions = { sourceType: 'module', plugins: ['typescript', 'jsx'] };
const isChinese = (text: string) => /[\u4e00-\u9fff]/.test(text);

/** Files whose Chinese texts users never see: trial pages, usage statistics, names for the back office, a sample bill. */
const unseen = [
  'src/trial/',
  'src/services/events/index.ts',
  'src/services/safety/sampleBill.ts',
  'src/transport/responseCache/',
  'src/services/tenant/onlineOnlyMenus.ts',
  'src/offline/fileTasks/store/fileSources.ts',
  'src/core/log/',
  'src/core/env/buildRecord.ts',
];
/** Functions whose texts are only logged. */
const toLog = ['logError', 'log', 'warn'];

interface Node {
  type: string;
  [part: string]: unknown;
}
const isNode = (value: unknown): value is Node => typeof (value as Node | null)?.type === 'string';
const calleeOf = ({ callee }: Node): unknown => (callee as Node).name ?? ((callee as Node).property as Node)?.name;

/** Collects the Chinese texts of a file, and the parts of sentences that the code concatenates. */
function textsIn(code: string, found: Set<string>, pieces: string[]) {
  const visit = (node: Node) => {
    if (node.type === 'CallExpression' && toLog.includes(calleeOf(node) as string)) return;
    // Descriptions of settings are shown only in the back office.
    if (node.type === 'ObjectProperty' && ['desc', 'remark'].includes((node.key as Node).name as string)) return;
    if (node.type === 'StringLiteral' && isChinese(node.value as string)) found.add(node.value as string);
    if (node.type === 'TemplateElement') {
      const { cooked } = node.value as { cooked: string };
      // Template strings that contain scripts for web pages are not sentences.
      if (isChinese(cooked) && !cooked.includes('console.log(')) pieces.push(cooked);
    }
    if (node.type === 'ObjectProperty' && isChinese(String((node.key as Node).name))) {
      found.add((node.key as Node).name as string);
    }
    for (const [name, part] of Object.entries(node)) {
      if (name.endsWith('Comments')) continue;
      for (const one of Array.isArray(part) ? part : [part]) if (isNode(one)) visit(one);
    }
  };
  visit(parse(code, options).program as unknown as Node);
}

/** Returns the Chinese texts in the HTML page of a viewer. */
const textsOfPage = (html: string) =>
  [...html.replace(/<!--.*?-->/g, '').matchAll(/[^<>"]+/g)].map(([text]) => text.trim()).filter(isChinese);

const files = (folder: string): string[] =>
  readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    const path = join(folder, entry.name);
    const name = relative(root, path);
    if (entry.isDirectory()) return entry.name === 'testing' || unseen.includes(`${name}/`) ? [] : files(path);
    return /\.(tsx?|html)$/.test(name) && !/\.test\./.test(name) && !unseen.includes(name) ? [path] : [];
  });

const texts = new Set<string>();
const pieces: Record<string, string[]> = {};
beforeAll(() => {
  for (const file of ['src', 'viewers'].flatMap((folder) => files(join(root, folder)))) {
    const code = readFileSync(file, 'utf8');
    if (!isChinese(code)) continue;
    if (file.endsWith('.html')) {
      for (const text of textsOfPage(code)) texts.add(text);
      continue;
    }
    const own: string[] = [];
    textsIn(code, texts, own);
    if (own.length) pieces[relative(root, file)] = own;
  }
});

const packs: [string, LanguagePack][] = [
  ['English', en],
  ['Spanish', es],
];

/** Removes a suffix from the key: "_one", or the `context` in which the same Chinese has another translation. */
const sourceOf = (key: string) => key.replace(/_[a-z]+$/, '');

test.each(packs)('%s has all texts of the client, and no others', (_language, pack) => {
  const sources = new Set(Object.keys(pack).map(sourceOf));
  expect([...texts].filter((text) => !sources.has(text))).toEqual([]);
  expect([...sources].filter((text) => !texts.has(text))).toEqual([]);
});

test.each(packs)('%s keeps the placeholders and contains no Chinese', (_language, pack) => {
  const places = (text: string) => [...new Set(text.match(/\{\{\w+\}\}/g))].sort().join();
  const isKept = ([text, words]: [string, string]) => places(sourceOf(text)) === places(words) || text.endsWith('_one');
  expect(Object.entries(pack).filter((entry) => !isKept(entry) || isChinese(entry[1]))).toEqual([]);
});

test('no sentence is concatenated from parts, because other languages need another order', () => {
  expect(pieces).toEqual({});
});
