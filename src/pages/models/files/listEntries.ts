import { type Id, sameId } from '#/core/ids';
import { type BimFile, filterBimFile, searchBimFile } from '#/services/bimFiles';
import type { FilterInfo } from '#/widgets/filter/FilterPaneView';

interface Browsed {
  files: readonly BimFile[];
  filterInfo: FilterInfo;
  words: string;
  /** The open folder. Undefined at the top level. */
  folderId?: Id;
}

/** The number of chosen buildings or, if there are none, of chosen specialties. */
export const countChosen = (filterInfo: FilterInfo): number => {
  const { buildings, specials } = filterBimFile([], filterInfo);
  return buildings.length || specials.length;
};

/** The entries of a folder. A search covers everything below it, and a filter hides folders without matching files. */
export const listEntries = ({ files, filterInfo, words, folderId }: Browsed): BimFile[] => {
  const byId = new Map(files.map((file) => [String(file.fileId), file]));
  const foldersAbove = (file: BimFile): BimFile[] => {
    const parent = byId.get(String(file.parentId));
    return parent ? [parent, ...foldersAbove(parent)] : [];
  };
  const { dataList } = filterBimFile(files, filterInfo);
  if (words) {
    const isBelow = (file: BimFile) => !folderId || foldersAbove(file).some(({ fileId }) => sameId(fileId, folderId));
    return searchBimFile(dataList, words).filter(isBelow);
  }
  const isNarrowed = countChosen(filterInfo) > 0;
  const filled = new Set(dataList.filter(({ folder }) => !folder).flatMap(foldersAbove));
  return dataList.filter((file) => {
    const parent = byId.get(String(file.parentId));
    return (folderId ? sameId(parent?.fileId, folderId) : !parent) && (!file.folder || !isNarrowed || filled.has(file));
  });
};
