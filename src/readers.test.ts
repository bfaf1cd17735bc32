import '#/platform/testing/browserStorage';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { standardMembers } from '#/core/edition/members';
import { unread } from '#/core/edition/standard/unread';
import { enterpriseRows, projectRows } from '#/rights/predicates/rows';
import { unaskedEnterpriseRows, unaskedRows } from '#/rights/predicates/unasked';

const sources = readdirSync(__dirname, { recursive: true, encoding: 'utf8' }).filter(
  (path) => /(?<!\.test)\.tsx?$/.test(path) && !path.includes('testing'),
);
const words = new Map<string, number>();
for (const path of sources) {
  for (const [word] of readFileSync(join(__dirname, path), 'utf8').matchAll(/\w+/g)) {
    words.set(word, (words.get(word) ?? 0) + 1);
  }
}

/** Whoever sets or grants something in vain looks long for the reason. */
test.each<[string, object, object]>([
  ['answer of the editions', standardMembers, unread],
  ['right', { ...projectRows, ...enterpriseRows }, { ...unaskedRows, ...unaskedEnterpriseRows }],
])('every %s is asked somewhere, or stands among those that nobody asks', (_kind, all, unasked) => {
  const isAsked = (name: string) => (words.get(name) ?? 0) > 1;
  const wrong = Object.keys({ ...all, ...unasked }).filter((name) => isAsked(name) === name in unasked);
  expect(wrong).toEqual([]);
});
