import { t } from './i18n';

/** The words of settings in the user's language by their Chinese source, and back. */
const shown = new Map<string, string>();
const sources = new Map<string, string>();

/** A word of the settings that come with the client. */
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

/** Settings as a tenant's record holds them: for its users of all languages. */
export const inSourceTexts = <Settings>(settings: Settings) => replaceTexts(settings, sources);

/** Settings out of a tenant's record, in the user's language where they hold words of the client. */
export const inUserTexts = <Settings>(settings: Settings) => replaceTexts(settings, shown);
