/** The loaded dictionary, which is passed to `getPinYin` for every text of a list. */
type PinYinTable = (text: string) => string;

export const PinYinUtil = {
  /** The dictionary is large, so it is loaded when a list is first sorted by name. */
  getPinYinArr: async (): Promise<PinYinTable> => (await import('./pinyinTable')).toPinYin,
  getPinYin: (text: string, table: PinYinTable): string => table(text),
};
