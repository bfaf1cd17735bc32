import { platformName } from '#/platform/client';
import { preferredLanguages } from '#/platform/device/language';
import { BASE_CONFIG } from '../env';
import { registerLanguagePack } from '../i18n';
import { withPack } from './packs';
import type { Language } from './speech';

const translated: Language[] = ['en', 'es'];

/** A page address may name the language in "lang"; a phone has its own. */
function chosenLanguage(): string {
  if (platformName !== 'web') return preferredLanguages()[0] ?? '';
  const lang = new URLSearchParams(globalThis.location?.search).get('lang');
  // Web modules inside the page read the choice under this name.
  if (lang) Object.assign(globalThis, { lang });
  return lang || 'zh-CN';
}

/**
 * Reads the client's code once its texts are there in the user's language, since some are looked up as the code is
 * read. Chinese needs no pack.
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
