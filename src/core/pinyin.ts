/** The loaded dictionary, handed to `getPinYin` for every text of a list. */
export type PinYinTable = (text: string) => string;

export const PinYinUtil = {
  /** The dictionary is large, so it is loaded when a list is first sorted by name. */
  getPinYinArr: async (): Promise<PinYinTable> => {
    const { pinyin } = await import('pinyin-pro');
    return (text) => pinyin(text, { toneType: 'none', nonZh: 'consecutive' });
  },
  getPinYin: (text: string, table: PinYinTable): string => table(text),
};
