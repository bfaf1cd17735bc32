import type { i18n } from 'i18next';
import { preferredLanguages } from '#/platform/device/language';
import { fillText, type TextValues } from './fillText';

/** Translations by their Chinese source text; "…_one" where a count of one needs other words. */
export type LanguagePack = Record<string, string>;

let translations: i18n | undefined;

/** A text of the client in the user's language, looked up by its Chinese source text. */
export const t = (text: string, values: TextValues = {}): string =>
  translations ? translations.t(text, values) : fillText(text, values);

/** Shows the client's texts in a language. The translation code comes along, since most editions never need it. */
export function registerLanguagePack(
  packs: Record<string, LanguagePack>,
  language: string,
  { createInstance }: Pick<typeof import('i18next'), 'createInstance'>,
): void {
  const instance = createInstance();
  // With the packs at hand and nothing to wait for, it is ready when this returns.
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

/** The locale in which texts are shown; "zh" in editions that have one language only. */
export const currentLanguage = (): string => translations?.language || 'zh';

/** The address of a page of the client's own, which then speaks the user's language too. */
export const inLanguage = (address: string): string =>
  translations
    ? `${address}${address.includes('?') ? '&' : '?'}lang=${encodeURIComponent(translations.language)}`
    : address;

/** Locale codes such as "zh-CN" that the device prefers, after the one in which texts are shown. */
export const getAcceptLanguages = (): string[] => [
  ...(translations ? [translations.language] : []),
  ...preferredLanguages(),
];
