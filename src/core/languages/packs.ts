import type { Language, Speech } from './speech';

/** On phones all code has to load synchronously, including the language pack. */
export const withPack = (language: Language, use: (speech: Speech) => void): void =>
  use({ engine: require('i18next'), pack: language === 'en' ? require('./en.json') : require('./es.json') });
