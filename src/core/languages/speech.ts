import type { LanguagePack } from '../i18n';

export type Language = 'en' | 'es';

/** Both are missing if they could not be loaded. The texts are then Chinese. */
export interface Speech {
  engine?: typeof import('i18next');
  pack?: LanguagePack;
}
