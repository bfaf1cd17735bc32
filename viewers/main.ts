import { callClient } from './client';
import { DrawingView } from './drawing/DrawingView';
import { CannotShow, TokenRefused } from './failures';
import { Frame } from './frame/Frame';
import { t } from './language/texts';
import { folderOf, loadFile, loadManifest } from './load';
import { ModelView } from './model/ModelView';
import type { FileView } from './view';
import type { Area, Attributes, Condition, Dot, Manifest, Markup, Settings } from './viewerRecords';

interface Start {
  token?: string;
  /** "offline" shows the package that contains this page. */
  mode?: 'online' | 'offline';
  /** If set, a tap selects a place for a new record. */
  touch?: boolean;
}

const frame = new Frame();
let started: Start | undefined;
let folder: URL;
let manifest: Manifest | undefined;
let view: FileView | undefined;
/** Number of the latest load. Results of earlier ones are ignored. */
let loads = 0;
/** Calls of the client that have to wait until the file is shown. */
let waiting: (() => void)[] = [];

const whenShown = (work: (shown: FileView) => void) => {
  if (view) work(view);
  else waiting.push(() => view && work(view));
};

/** Returns the URL of a single drawing in the file, if the client has requested one. */
const wantedDrawing = ({ kind, files, views = [] }: Manifest) => {
  if (kind === 'drawing') return files[0]?.url;
  const { viewId, fileId } = window;
  if (viewId === undefined || viewId === '') return undefined;
  const named = views.filter(({ id }) => String(id) === String(viewId));
  const drawing = named.find((one) => one.fileId === String(fileId)) ?? named[0];
  if (!drawing) throw new Error(`there is no drawing ${viewId}`);
  return drawing.url;
};

/** Loads everything for a view, which is created only when the returned function is called. */
async function loadView(from: URL, found: Manifest, touch: boolean): Promise<() => FileView> {
  const drawing = wantedDrawing(found);
  const make = drawing
    ? await DrawingView.load(frame, from, drawing, found.name, touch)
    : await ModelView.load(frame, from, found, touch);
  return () => {
    frame.prepare(drawing ? 'drawing' : 'model');
    return make();
  };
}

/** The client was notified of the first picture. */
let isGreeted = false;
/** A new token was already requested. If that is rejected too, the user has to retry. */
let isRenewed = false;

async function load(): Promise<void> {
  const { token, mode, touch = false } = started ?? {};
  const number = ++loads;
  view?.dispose();
  view = undefined;
  frame.reset();
  const again = () => {
    isRenewed = false;
    void load();
  };
  frame.showLoading(again);
  try {
    const from = folderOf(token, mode === 'offline');
    const found = await loadManifest(from);
    const make = await loadView(from, found, touch);
    if (number !== loads) return;
    [folder, manifest] = [from, found];
    view = make();
  } catch (error) {
    if (number !== loads) return;
    console.error(error);
    frame.showError(error instanceof CannotShow ? error.message : t('加载失败'), again);
    if (error instanceof TokenRefused && !isRenewed) {
      isRenewed = true;
      callClient('invalidateToken');
    }
    return;
  }
  isRenewed = false;
  frame.showContent();
  for (const work of waiting.splice(0)) work();
  if (manifest.trees) callClient('setTreeData', manifest.trees);
  if (!isGreeted) {
    isGreeted = true;
    callClient('getMoreMenuConfig');
    callClient('loadMarkup');
  }
  callClient('loadDotsData');
}

let attributes: Promise<Attributes> | undefined;

/** Online, the client loads the attributes itself. Those of an offline package are here. */
async function showAttributes(): Promise<void> {
  const chosen = view?.chosen ?? {};
  const { elementId, id } = chosen as { elementId?: string; id?: string | number };
  let data: object = chosen;
  if (manifest?.properties && (elementId || id)) {
    attributes ??= loadFile(folder, manifest.properties).then((response) => response.json());
    try {
      // Pass no type, because the client asks the server for the attributes of rooms and spaces.
      data = { elementId, properties: (await attributes)[String(elementId ?? id)] ?? [] };
    } catch (error) {
      // The client then asks the server, and reports if that fails too.
      console.error(error);
      attributes = undefined;
    }
  }
  callClient('onMenuClick', JSON.stringify({ action: 'Attribute', data }));
}

frame.onPress({
  Tree: () => callClient('onMenuClick', JSON.stringify({ action: 'Tree' })),
  Attribute: () => void showAttributes(),
  // The client shows instructions first, and then starts measuring.
  Measure: () => (view?.isMeasuring ? view.measure?.(false) : callClient('showMeasureGuideView', 1)),
  Home: () => view?.goHome(),
});

/** Some callers pass a record as JSON text. */
const read = <Value>(value: Value | string): Value => (typeof value === 'string' ? JSON.parse(value) : value);

const bridge = {
  startViewer(options: Start): void {
    // Phones may run the client's script more than once.
    if (started) return;
    started = options;
    // The client sets the drawing's id right after this call.
    queueMicrotask(() => void load());
  },
  configMoreMenu: (settings: Settings | null) => frame.configure(settings ?? {}),
  filterByConditions: (action: string, list?: Condition[] | string) =>
    whenShown((shown) => shown.filterByConditions?.(action, read(list ?? []))),
  locateToArea: (area: Area | string, isWanted = true) =>
    whenShown((shown) => shown.locateToArea?.(isWanted ? read(area) : undefined)),
  setElementsColor(record: { colorValue: string; elementIds: string[] } | string): void {
    const { colorValue, elementIds } = read(record);
    whenShown((shown) => shown.setElementsColor?.(colorValue, elementIds));
  },
  loadCircleItems: (dots: Dot[] | string) => whenShown((shown) => shown.showDots(read(dots))),
  loadMarkup: (markup: Markup | string) => whenShown((shown) => shown.showMarkup(read(markup))),
  showMeasureSVG: (isWanted: boolean) => view?.measure?.(isWanted),
  showModelDrawing: (name: string, viewId: string | number) =>
    callClient('showModelDrawing', JSON.stringify({ viewToken: started?.token ?? '', name, viewId })),
  reload(token: string): void {
    started = { ...started, token };
    waiting = [];
    void load();
  },
};

Object.assign(window, { startViewer: bridge.startViewer, AppJSBridge: bridge });
