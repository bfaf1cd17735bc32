import type { i18n } from 'i18next';
import { platformName } from '#/platform/client';
import { preferredLanguages } from '#/platform/language';

/** Translations by their Chinese source text. */
export type LanguagePack = Record<string, string>;
export type TextValues = Record<string, string | number>;

let translations: i18n | undefined;

const fill = (text: string, values: TextValues): string =>
  text.replace(/\{\{\s*(\w+)\s*\}\}/g, (placeholder, name: string) => String(values[name] ?? placeholder));

/** A text of the client in the user's language, looked up by its Chinese source text. */
export const t = (text: string, values: TextValues = {}): string =>
  translations ? translations.t(text, values) : fill(text, values);

/** A page address may name the language in "lang"; a phone has its own. */
function chosenLanguage(): string {
  if (platformName !== 'web') return preferredLanguages()[0] ?? '';
  const lang = new URLSearchParams(globalThis.location?.search).get('lang');
  // Web modules inside the page read the choice under this name.
  if (lang) Object.assign(globalThis, { lang });
  return lang || 'zh-CN';
}

/** For editions with several languages only: the others show the source texts and load no translation code. */
export async function registerLanguagePack(packs: Record<string, LanguagePack>): Promise<void> {
  const { createInstance } = await import('i18next');
  const instance = createInstance();
  await instance.init({
    lng: chosenLanguage(),
    resources: Object.fromEntries(Object.entries(packs).map(([locale, app]) => [locale, { app }])),
    defaultNS: 'app',
    fallbackLng: false,
    nsSeparator: false,
    keySeparator: false,
    interpolation: { escapeValue: false },
  });
  translations = instance;
}

/** The locale in which texts are shown; "zh" in editions that have one language only. */
export const currentLanguage = (): string => translations?.language || 'zh';

/** Locale codes such as "zh-CN" that the device prefers. */
export const getAcceptLanguages = (): string[] => preferredLanguages();
