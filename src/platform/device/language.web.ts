/** Locale codes such as "zh-CN", the preferred one first. The page's URL may name one in "lang". */
export const preferredLanguages = (): string[] => {
  const chosen = new URLSearchParams(globalThis.location?.search).get('lang');
  const languages = globalThis.navigator?.languages ?? [];
  return chosen ? [chosen, ...languages.filter((language) => language !== chosen)] : [...languages];
};
