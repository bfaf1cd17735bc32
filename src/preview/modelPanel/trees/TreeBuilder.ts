import { logError } from '#/core/log';
import type { DrawingSheet, IntegratedDrawings, ModelFloor, ModelRoom } from '#/services/models';
import { callPage, type PageHandle } from '../../pageCalls';
import { hideModelPannel } from '../sidePanel';
import type { CheckNode, TreeData, TreeList } from '../treeData';
import { filesFilter, type Hidden, hide, partsFilter } from '../treeFilter';

/** Functions that load the lists of a type of model. */
type Loaders = { [List in TreeList]?: () => Promise<TreeData[List] | undefined> };

export interface TreeState {
  name: string;
  /** The lists that are loaded so far. */
  data: Partial<TreeData>;
  /** Lists that could not be loaded. */
  errors: Partial<Record<TreeList, unknown>>;
  hidden: Hidden;
  /** Open folders. */
  open: ReadonlySet<object>;
  /** The room or space that is marked in the model. */
  marked?: ModelRoom;
  /** The tab that was open last. */
  tab?: string;
}

/** Type of the place to show. Only one place is marked at a time. */
export type LocateType = 'room' | 'space';

/**
 * The trees of an open model, with what the user has hidden and opened. Exists as long as the viewer, even if the panel
 * is closed.
 */
export class TreeBuilder {
  private state: TreeState;
  private page?: PageHandle | null;
  private readonly listeners = new Set<() => void>();
  /** The key of the first visible row of each tab. */
  private readonly places = new Map<string, string>();

  constructor(
    name: string,
    private readonly loaders: Loaders,
  ) {
    this.state = { name, data: {}, errors: {}, hidden: new Set(), open: new Set() };
    this.load();
  }

  readonly getState = (): TreeState => this.state;

  readonly watch = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  private change(change: Partial<TreeState>): void {
    this.state = { ...this.state, ...change };
    for (const listener of this.listeners) listener();
  }

  /** Loads all lists that are missing. */
  readonly load = (): void => {
    this.change({ errors: {} });
    for (const list of Object.keys(this.loaders) as TreeList[]) {
      if (!this.state.data[list]) void this.loadList(list);
    }
  };

  private async loadList(list: TreeList): Promise<void> {
    try {
      this.setTreeData({ [list]: (await this.loaders[list]?.()) ?? [] });
    } catch (error) {
      logError(`loading ${list} of a model`, error);
      this.change({ errors: { ...this.state.errors, [list]: error } });
    }
  }

  /** Adds only missing lists. Lists that are already there may contain parts that the user has hidden. */
  setTreeData(data: Partial<TreeData>): void {
    const known = this.state.data;
    const isMissing = (list: string) => !known[list as TreeList]?.length;
    this.change({
      data: { ...known, ...Object.fromEntries(Object.entries(data).filter(([list]) => isMissing(list))) },
    });
  }

  setRefWebView(page?: PageHandle | null): void {
    this.page = page;
  }

  chooseTab(tab: string): void {
    this.change({ tab });
  }

  toggleFolder(folder: object): void {
    const open = new Set(this.state.open);
    if (!open.delete(folder)) open.add(folder);
    this.change({ open });
  }

  /** Hides or shows parts of the model, or whole files. */
  setHidden(nodes: readonly CheckNode[], isHidden: boolean, areFiles = false): void {
    this.change({ hidden: hide(this.state.hidden, nodes, isHidden) });
    this.filter(areFiles);
  }

  private filter(areFiles: boolean): void {
    const { data, hidden } = this.state;
    callPage(this.page, 'filterByConditions', ...(areFiles ? filesFilter : partsFilter)(data, hidden));
  }

  /** Applies the filter again. After a reload, the page shows everything. */
  protected filterAgain(): void {
    const { data, hidden } = this.state;
    const hasFile = data.fileList?.some((group) => group.items?.some((file) => hidden.has(file)));
    if (hidden.size) this.filter(false);
    if (hasFile) this.filter(true);
  }

  /** Marks a room or space in the model. A second tap removes the mark. */
  clickRoom(room: ModelRoom, { height, elevation }: ModelFloor, locateType: LocateType): void {
    const isMarked = this.state.marked === room;
    this.change({ marked: isMarked ? undefined : room });
    hideModelPannel();
    const place = { ...room, height, elevation, locateType };
    callPage(this.page, 'locateToArea', place, ...(isMarked ? [false] : []));
  }

  /** Called when the user has removed the mark in the model itself. */
  cancelClickRoom(): void {
    this.change({ marked: undefined });
  }

  openDrawing({ viewInfo }: DrawingSheet, _file?: IntegratedDrawings): void {
    hideModelPannel();
    callPage(this.page, 'showModelDrawing', viewInfo.name, viewInfo.id);
  }

  changeDistanceMap(tab: string, row: string): void {
    this.places.set(tab, row);
  }

  getDistanceMap(tab: string): string | undefined {
    return this.places.get(tab);
  }
}
