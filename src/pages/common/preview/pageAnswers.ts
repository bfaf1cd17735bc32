import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { showMeasureGuide } from './measureGuide';
import { callPage, type PageHandle, type PageMessage, recordIn } from './pageCalls';
import type { PreviewProps } from './previewProps';

/** The element that the user touched last. */
export interface Selection {
  elementId?: Id;
  fileId?: Id;
}

/** What the panel beside a model does for its page. */
export interface ModelTree {
  show(): void;
  showAttributes(data: object, selection: Selection): void;
  cancelClickRoom(): void;
  setTreeData(data: object): void;
  locateFloor(): void;
  showDrawing(drawing: { viewToken?: string; name: string; viewId: Id }): void;
}

/** The viewer that hears a message. */
export interface OpenViewer {
  file: PreviewProps;
  page: PageHandle | null;
  tree?: ModelTree;
  selection: Selection;
  isDrawing: boolean;
  /** Loads again when the page's token has run out. */
  again: () => void;
}

const markupOf = (xdata: string): unknown => {
  try {
    return JSON.parse(xdata);
  } catch (error) {
    logError('a markup that is none', error);
    return undefined;
  }
};

type Answer = (viewer: OpenViewer, data: unknown) => void;

const answers: Record<string, Answer> = {
  getMoreMenuConfig: ({ page }) => callPage(page, 'configMoreMenu', JSON.parse(storage.getModelPreviewSetting())),

  loadMarkup: ({ page, file: { xdata }, isDrawing }) => {
    // Drawings take the text, models the record.
    const markup = xdata && (isDrawing ? xdata : markupOf(xdata));
    if (markup) callPage(page, 'loadMarkup', markup);
  },

  loadDotsData: ({ tree }) => tree?.locateFloor(),

  onMenuClick: ({ tree, selection }, data) => {
    const { action, data: chosen } = recordIn<PageMessage>(data) ?? {};
    if (action === 'Tree') tree?.show();
    if (action === 'Attribute') tree?.showAttributes(recordIn(chosen) ?? {}, selection);
  },

  onComponentsSelectionChanged: ({ selection }, data) => {
    const { elementId, fileId } = recordIn<Selection>(data) ?? {};
    Object.assign(selection, { elementId, fileId });
  },

  cancelClickRoom: ({ tree }) => tree?.cancelClickRoom(),

  setTreeData: ({ tree }, data) => tree?.setTreeData(recordIn(data) ?? {}),

  showModelDrawing: ({ tree }, data) => {
    const drawing = recordIn<{ viewToken?: string; name: string; viewId: Id }>(data);
    if (drawing) tree?.showDrawing(drawing);
  },

  showMeasureGuideView: ({ page }, kind) => showMeasureGuide(page, Number(kind)),

  invalidateToken: ({ again }) => again(),
};

/** Does what the page of a model or drawing asks for; what only the page around the viewer knows is left to that. */
export const answerPage = (viewer: OpenViewer, { action, data }: PageMessage): void => {
  if (Object.hasOwn(answers, action)) answers[action]?.(viewer, data);
};
