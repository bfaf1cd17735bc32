import type { DrawingSheet, IntegratedDrawings, ModelFloor } from '#/services/models';
import type { CheckNode, TreeData, TreeList } from '../treeData';
import { type Hidden, shownOf } from '../treeFilter';
import type { LocateType, TreeBuilder } from './TreeBuilder';

/** A tree with ticks. Without a title, its nodes are at the top level. */
export interface CheckRoot {
  title?: string;
  list: 'treeFloorList' | 'treeBuildList' | 'treeSpecialtyList' | 'treeSystemList' | 'fileList';
  /** If given, the tree is shown only while this returns true. */
  isShown?: (data: Partial<TreeData>, hidden: Hidden) => boolean;
}

/** A row that reacts to a tap, or a folder of such rows. */
export interface ClickEntry {
  name: string;
  item: object;
  choose?: (builder: TreeBuilder) => void;
  entries?: ClickEntry[];
}

export interface PanelTab {
  key: string;
  title: string;
  /** The lists that the tab needs. */
  lists: readonly TreeList[];
  roots?: readonly CheckRoot[];
  entries?: (data: Partial<TreeData>) => ClickEntry[];
}

const checks = (key: string, title: string, roots: readonly CheckRoot[]): PanelTab => ({
  key,
  title,
  roots,
  lists: roots.map(({ list }) => list),
});

const places = (key: string, title: string, list: 'rooms' | 'areas', type: LocateType): PanelTab => {
  const placesOf = (floor: ModelFloor): ClickEntry[] =>
    (floor[list] ?? []).map((place) => ({
      name: place.name,
      item: place,
      choose: (builder) => builder.clickRoom(place, floor, type),
    }));
  return {
    key,
    title,
    lists: ['floorList'],
    entries: ({ floorList = [] }) =>
      floorList.flatMap((floor) => {
        const found = floor[list];
        // An open folder is remembered by its `item`, so each tab needs one of its own.
        return found?.length ? [{ name: floor.name, item: found, entries: placesOf(floor) }] : [];
      }),
  };
};

const sheetEntry = (sheet: DrawingSheet, file?: IntegratedDrawings): ClickEntry => ({
  name: sheet.viewInfo.name,
  item: sheet.viewInfo,
  choose: (builder) => builder.openDrawing(sheet, file),
});

const drawingEntry = (entry: DrawingSheet | IntegratedDrawings): ClickEntry[] => {
  if ('viewInfo' in entry) return [sheetEntry(entry)];
  const { fileName, drawingSheets = [] } = entry;
  const entries = drawingSheets.map((sheet) => sheetEntry(sheet, entry));
  return entries.length ? [{ name: fileName, item: entry, entries }] : [];
};

const shared: PanelTab[] = [
  places('TAB_ROOM', '房间', 'rooms', 'room'),
  places('TAB_SPACE', '空间', 'areas', 'space'),
  {
    key: 'TAB_DRAWING',
    title: '图纸',
    lists: ['drawingList'],
    entries: ({ drawingList = [] }) => drawingList.flatMap(drawingEntry),
  },
];

/** Systems belong to this specialty, so hide their tree together with it. */
const showsSystems = ({ treeSpecialtyList = [] }: Partial<TreeData>, hidden: Hidden): boolean => {
  const services: CheckNode | undefined = treeSpecialtyList.findLast(({ name }) => name === '机电');
  return Boolean(services && shownOf([services], hidden) !== 'none');
};

export const modelTabs: PanelTab[] = [
  checks('TAB_BUILD', '构件', [
    { title: '楼层', list: 'treeFloorList' },
    { title: '构件', list: 'treeBuildList' },
  ]),
  ...shared,
];

export const integratedTabs: PanelTab[] = [
  checks('TAB_BUILD', '模型', [
    { title: '楼层', list: 'treeFloorList' },
    { title: '专业', list: 'treeSpecialtyList' },
    { title: '系统', list: 'treeSystemList', isShown: showsSystems },
  ]),
  checks('TAB_FILE', '文件', [{ list: 'fileList' }]),
  ...shared,
];
