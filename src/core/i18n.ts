import type { i18n } from 'i18next';
import { preferredLanguages } from '#/platform/device/language';
import { fillText, type TextValues } from './fillText';

/** Translations by their Chinese source text. Keys with "_one" are for a count of one. */
export type LanguagePack = Record<string, string>;

let translations: i18n | undefined;

/** Returns a text in the user's language, looked up by its Chinese source text. */
export const t = (text: string, values: TextValues = {}): string =>
  translations ? translations.t(text, values) : fillText(text, values);

/** Sets the language of the texts. The caller passes the translation library, because most editions never load it. */
export function registerLanguagePack(
  packs: Record<string, LanguagePack>,
  language: string,
  { createInstance }: Pick<typeof import('i18next'), 'createInstance'>,
): void {
  const instance = createInstance();
  // `initAsync: false` and the given resources make it ready when this returns.
  void instance.init({
    lng: language,
    initAsync: false,
    resources: Object.fromEntries(Object.entries(packs).map(([locale, app]) => [locale, { app }])),
    defaultNS: 'app',
    fallbackLng: false,
    nsSeparator: false,
    keySeparator: false,
    interpolation: { escapeValue: false },
  });
  translations = instance;
}

/** The locale of the texts. "zh" in editions with only one language. */
export const currentLanguage = (): string => translations?.language || 'zh';

/** Adds the user's language to the URL of one of the client's own pages. */
export const inLanguage = (address: string): string =>
  translations
    ? `${address}${address.includes('?') ? '&' : '?'}lang=${encodeURIComponent(translations.language)}`
    : address;

/** Locale codes such as "zh-CN": first the one of the texts, then those that the device prefers. */
export const getAcceptLanguages = (): string[] => [
  ...(translations ? [translations.language] : []),
  ...preferredLanguages(),
];
