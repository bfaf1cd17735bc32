import type { LanguagePack } from '../i18n';

export type Language = 'en' | 'es';

/** Both are missing where they could not be loaded: the client then speaks Chinese. */
export interface Speech {
  engine?: typeof import('i18next');
  pack?: LanguagePack;
}
