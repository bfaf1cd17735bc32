import '../older';
import type { Speech } from './texts';

/** The build puts in those texts of the client that the page shows, by language. */
declare const packs: Record<string, Speech['words']>;

/** What stands in the page from the beginning. */
function translate(root: Node, words: Record<string, string>): void {
  for (const node of root.childNodes) {
    if (node instanceof Text) node.data = words[node.data.trim()] ?? node.data;
    if (!(node instanceof Element)) continue;
    for (const attribute of node.attributes) attribute.value = words[attribute.value] ?? attribute.value;
    translate(node instanceof HTMLTemplateElement ? node.content : node, words);
  }
}

// The client says its language in the address. This runs before the rest of the page has come, so nobody sees another.
const asked = new URLSearchParams(location.search).get('lang') ?? '';
const [locale = '', language = ''] = /^([a-z]{2})(?:-(?:[a-z]{2}|\d{3})\b)?/i.exec(asked) ?? [];
const words = packs[language.toLowerCase()];
if (words) {
  Object.assign(globalThis, { words } satisfies Speech);
  document.documentElement.lang = locale;
  translate(document, words);
}
