/*
 * Follows `t` from plain filling of placeholders to lookup in a registered pack. Both stages share
 * one test because registration changes module state that lasts.
 */
import { currentLanguage, registerLanguagePack, t } from './i18n';

test('shows the Chinese source texts until a language is registered', async () => {
  const text = '共{{count}}项：{{name}}';
  expect(t(text, { count: 0, name: 'A&B' })).toBe('共0项：A&B');
  expect(t('100%: a.b')).toBe('100%: a.b');
  expect(currentLanguage()).toBe('zh');

  const packs = { 'en-US': { [text]: '{{count}} items: {{name}}', [`${text}_one`]: 'One item: {{name}}' } };
  registerLanguagePack(packs, 'en-US', require('i18next'));
  expect(t(text, { count: 0, name: 'A&B' })).toBe('0 items: A&B');
  expect(t(text, { count: 1, name: 'A&B' })).toBe('One item: A&B');
  // Colon and dot must not be taken as namespace or key separators.
  expect(t('100%: a.b')).toBe('100%: a.b');
  expect(currentLanguage()).toBe('en-US');
});
