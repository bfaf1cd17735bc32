/*
 * Waits for the shared bundle, then fetches the engine and one pack in parallel and hands them to
 * `use`. `use` runs asynchronously, even after a failed load.
 */
import { loadSharedBundle } from '#/platform/window/sharedBundle';
import type { Language, Speech } from './speech';

const load = async (language: Language): Promise<Speech> => {
  await loadSharedBundle();
  const [engine, { default: pack }] = await Promise.all([
    import('i18next'),
    language === 'en' ? import('./en.json') : import('./es.json'),
  ]);
  return { engine, pack };
};

/** Only the chosen language is loaded. */
export const withPack = (language: Language, use: (speech: Speech) => void): void => {
  load(language)
    .catch((error: unknown): Speech => {
      console.log('Language', language, String(error));
      // Turns a failure at any step into a result, so `use` still runs.
      return {};
    })
    .then(use);
};
