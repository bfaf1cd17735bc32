import type { Language, Speech } from '.';

/** Only the chosen language is loaded. */
export const withPack = (language: Language, use: (speech: Speech) => void): void => {
  const pack = language === 'en' ? import('./en.json') : import('./es.json');
  Promise.all([import('i18next'), pack])
    .then(([engine, { default: texts }]): Speech => ({ engine, pack: texts }))
    .catch((error: unknown): Speech => {
      console.log('Language', language, String(error));
      return {};
    })
    .then(use);
};
