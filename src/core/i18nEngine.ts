/** Loaded only by editions with several languages. */
export const loadTranslationEngine = () => import('i18next');
