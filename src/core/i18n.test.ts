import { currentLanguage, registerLanguagePack, t } from './i18n';

test('texts keep their Chinese source until a language is registered', async () => {
  const text = '共{{count}}项：{{name}}';
  expect(t(text, { count: 0, name: 'A&B' })).toBe('共0项：A&B');
  expect(t('100%: a.b')).toBe('100%: a.b');
  expect(currentLanguage()).toBe('zh');

  Object.assign(globalThis, { location: { search: '?lang=en-US' } });
  await registerLanguagePack({ en: { [text]: '{{count}} items: {{name}}' }, zh: {} });
  expect(t(text, { count: 0, name: 'A&B' })).toBe('0 items: A&B');
  expect(t('100%: a.b')).toBe('100%: a.b');
  expect(currentLanguage()).toBe('en-US');
});
