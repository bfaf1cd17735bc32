import { platformName } from '#/platform/client';
import { preferredLanguages } from '#/platform/device/language';
import { BASE_CONFIG } from '../env';
import { registerLanguagePack } from '../i18n';
import { withPack } from './packs';
import type { Language } from './speech';

const translated: Language[] = ['en', 'es'];

/** In a browser, the URL can set the language with "lang". A phone uses its own language. */
function chosenLanguage(): string {
  if (platformName !== 'web') return preferredLanguages()[0] ?? '';
  const lang = new URLSearchParams(globalThis.location?.search).get('lang');
  // Web modules inside the page read the language from this global variable.
  if (lang) Object.assign(globalThis, { lang });
  return lang || 'zh-CN';
}

/**
 * Calls `readCode` when the texts in the user's language are loaded, because some are looked up while the code loads.
 * Chinese needs no language pack.
 */
export const inOwnLanguage = (readCode: () => void): void => {
  const locale = BASE_CONFIG.SEVERAL_LANGUAGES ? chosenLanguage() : '';
  const language = translated.find((one) => one === locale.split(/[-_]/)[0]?.toLowerCase());
  if (!language) {
    readCode();
    return;
  }
  withPack(language, ({ engine, pack }) => {
    if (engine && pack) registerLanguagePack({ [language]: pack }, locale.replace('_', '-'), engine);
    readCode();
  });
};
