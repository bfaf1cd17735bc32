import type { Language, Speech } from './speech';

/** The system expects the client's code at once, so the pack comes at once too. */
export const withPack = (language: Language, use: (speech: Speech) => void): void =>
  use({ engine: require('i18next'), pack: language === 'en' ? require('./en.json') : require('./es.json') });
