import { getLocales } from 'expo-localization';

/** Locale codes such as "zh-CN", the preferred one first. */
export const preferredLanguages = (): string[] => getLocales().map((locale) => locale.languageTag);
