import { t } from './i18n';

/** Texts of settings in the user's language by their Chinese source, and the reverse. */
const shown = new Map<string, string>();
const sources = new Map<string, string>();

/** Translates a text of the client's default settings. */
export const settingText = (source: string): string => {
  const text = t(source);
  if (text !== source) {
    shown.set(source, text);
    sources.set(text, source);
  }
  return text;
};

const replaceTexts = <Settings>(settings: Settings, texts: ReadonlyMap<string, string>): Settings =>
  texts.size && settings ? JSON.parse(JSON.stringify(settings), (_key, value) => texts.get(value) ?? value) : settings;

/** Converts settings to Chinese for the tenant's record, which users of all languages share. */
export const inSourceTexts = <Settings>(settings: Settings) => replaceTexts(settings, sources);

/** Translates those texts in a tenant's settings that are texts of the client. */
export const inUserTexts = <Settings>(settings: Settings) => replaceTexts(settings, shown);
