import type { LanguagePack } from '../i18n';
import type { Language } from '.';

/** Both are missing where they could not be loaded: the client then speaks Chinese. */
export interface Speech {
  engine?: typeof import('i18next');
  pack?: LanguagePack;
}

/** The system expects the client's code at once, so the pack comes at once too. */
export const withPack = (language: Language, use: (speech: Speech) => void): void =>
  use({ engine: require('i18next'), pack: language === 'en' ? require('./en.json') : require('./es.json') });
