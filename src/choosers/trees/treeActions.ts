import type { Id } from '#/core/ids';
import { type AppThunk, updateModuleData } from '#/core/state';
import {
  listToTree,
  type Tree,
  type TreeNode,
  type TreeRow,
  treeCollapse,
  treeExpand,
  treeSearch,
  treeToSearchFlatList,
} from '#/core/tree';
import { fetchDataSimple } from '#/services/moduleData';
import type { OuterOptions } from '#/transport/request';

/** An entry of a tree from which the user chooses. */
export interface TreeEntry {
  id?: Id;
  name?: string;
  /** The names above the entry, if the server sends them together in one text. */
  fullPath?: string[];
  [field: string]: unknown;
}

export interface TreeConfig {
  /** Key of the tree in the shared state. */
  moduleDataKey: string;
  /** The entries. Without them, they are loaded from the server. */
  dataList?: readonly TreeEntry[] | null;
  server?: string;
  url?: string;
  options?: OuterOptions;
  idKey?: string;
  parentIdKey?: string;
  selectedItems?: readonly (TreeEntry | null | undefined)[];
  expandAll?: boolean;
  /** Members that a search compares. */
  searchKey?: string;
  searchKeys?: readonly string[];
  search?: boolean;
  searchPlaceholder?: string;
  title?: string;
  multiple?: boolean;
  canSelectRoot?: boolean;
  onlyLeafCheck?: boolean;
}

/** A stored tree, with the rows that are currently visible. */
export interface TreeRecord extends Tree<TreeEntry> {
  items: TreeRow<TreeEntry>[];
}

type Chosen = TreeNode<TreeEntry>[];

const positions = '/basis/masterData/basicData/query?entityType=QualityInspectionPositionDict2';

const withItems = (tree: Tree<TreeEntry>): TreeRecord => ({ ...tree, items: treeToSearchFlatList(tree) });

/** "主体/三层" becomes the name "三层" with the path "主体". */
function splitName(entry: TreeEntry): TreeEntry {
  const path = entry.name?.split('/') ?? [];
  return path.length > 1 ? { ...entry, name: path.at(-1), fullPath: path.slice(0, -1) } : entry;
}

/** Opens the branches of the entries that are already chosen, and passes their nodes to the callback. */
function reveal(tree: Tree<TreeEntry>, { selectedItems = [] }: TreeConfig, callback?: (chosen: Chosen) => void) {
  const chosen = selectedItems.flatMap((item) => tree.listMap.get(String(item?.[tree.idKey])) ?? []);
  callback?.(chosen);
  return treeExpand(tree, ...chosen);
}

export const loadData =
  (config: TreeConfig, callback?: (chosen: Chosen) => void): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const { moduleDataKey, dataList, idKey, parentIdKey, server = '', url = positions, options } = config;
    if (!dataList) {
      const convertData = (data: unknown) => {
        const list = Array.isArray(data) ? (data as TreeEntry[]) : [];
        return withItems(reveal(listToTree(list, idKey, parentIdKey, splitName), config, callback));
      };
      const source = { baseUrl: server + url, convertData };
      await dispatch(fetchDataSimple(moduleDataKey, source, {}, { kind: 'copyFirst', ...options }));
      return;
    }
    const tree = listToTree(dataList, idKey, parentIdKey, (entry) => ({ ...entry, fullPath: entry.fullPath ?? [] }));
    const start = config.expandAll ? treeExpand(tree, ...tree.listMap.values()) : tree;
    dispatch(updateModuleData(moduleDataKey, withItems(reveal(start, config, callback))));
  };

export const expandDataItem = (tree: TreeRecord, node: TreeNode<TreeEntry>, config: TreeConfig, expand: boolean) =>
  updateModuleData(config.moduleDataKey, withItems(expand ? treeExpand(tree, node) : treeCollapse(tree, node)));

/** Shows only entries that contain the text. An empty text restores the whole tree. */
export function searchDataItem(tree: TreeRecord, keywords: string, config: TreeConfig) {
  const fields = [config.searchKey ?? 'name', ...(config.searchKeys ?? [])];
  const holds = (node: TreeEntry) => fields.some((field) => String(node[field] ?? '').includes(keywords));
  return updateModuleData(config.moduleDataKey, withItems(treeSearch(tree, keywords ? holds : undefined)));
}
