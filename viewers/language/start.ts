import '../older';
import type { Speech } from './texts';

/** The build inserts the translations of the page's texts, by language. */
declare const packs: Record<string, Speech['words']>;

/** Translates the texts in the HTML page. */
function translate(root: Node, words: Record<string, string>): void {
  for (const node of root.childNodes) {
    if (node instanceof Text) node.data = words[node.data.trim()] ?? node.data;
    if (!(node instanceof Element)) continue;
    for (const attribute of node.attributes) attribute.value = words[attribute.value] ?? attribute.value;
    translate(node instanceof HTMLTemplateElement ? node.content : node, words);
  }
}

// The client passes its language in the URL. This runs before the page's content loads, so no other language shows.
const asked = new URLSearchParams(location.search).get('lang') ?? '';
const [locale = '', language = ''] = /^([a-z]{2})(?:-(?:[a-z]{2}|\d{3})\b)?/i.exec(asked) ?? [];
const words = packs[language.toLowerCase()];
if (words) {
  Object.assign(globalThis, { words } satisfies Speech);
  document.documentElement.lang = locale;
  translate(document, words);
}
