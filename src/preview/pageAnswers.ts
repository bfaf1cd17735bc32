import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { PreviewProps } from './load/previewProps';
import { showMeasureGuide } from './measureGuide';
import type { ModelParts } from './modelParts';
import { callPage, type PageHandle, type PageMessage, recordIn } from './pageCalls';
import type { PreviewType } from './previewTypes';

/** The element that the user tapped last. */
export interface Touched {
  elementId?: Id;
  fileId?: Id;
}

/** The viewer that received a message. */
export interface OpenViewer {
  file: PreviewProps;
  page: PageHandle;
  parts?: ModelParts;
  touched: Touched;
  /** Loads the file again when the page's token has expired. */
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

const drawings: PreviewType[] = ['drawing', 'relevant_drawing'];

type Answer = (viewer: OpenViewer, data: unknown) => void;

const answers: Record<string, Answer> = {
  getMoreMenuConfig: ({ page }) => callPage(page, 'configMoreMenu', JSON.parse(storage.getModelPreviewSetting())),

  loadMarkup: ({ page, file: { xdata, type } }) => {
    // The page expects text for drawings and an object for models.
    const markup = xdata && (drawings.includes(type) ? xdata : markupOf(xdata));
    if (markup) callPage(page, 'loadMarkup', markup);
  },

  // The page has loaded its file, possibly again, so nothing is selected or marked.
  loadDotsData: ({ parts, touched }) => {
    Object.assign(touched, { elementId: undefined, fileId: undefined });
    parts?.tree.cancelClickRoom();
    parts?.tree.locateFloor();
  },

  onMenuClick: ({ parts, touched }, data) => {
    const { action, data: chosen } = recordIn<PageMessage>(data) ?? {};
    if (action === 'Tree') parts?.tree.showTree();
    if (action === 'Attribute') parts?.showAttributes(recordIn(chosen) ?? {}, touched);
  },

  onComponentsSelectionChanged: ({ touched }, data) => {
    const { elementId, fileId } = recordIn<Touched>(data) ?? {};
    Object.assign(touched, { elementId, fileId });
  },

  cancelClickRoom: ({ parts }) => parts?.tree.cancelClickRoom(),

  setTreeData: ({ parts }, data) => parts?.tree.setTreeData(recordIn(data) ?? {}),

  showModelDrawing: ({ parts }, data) => {
    const drawing = recordIn<Parameters<ModelParts['showDrawing']>[0]>(data);
    if (drawing) parts?.showDrawing(drawing);
  },

  showMeasureGuideView: ({ page }, kind) => showMeasureGuide(page, Number(kind)),

  invalidateToken: ({ again }) => again(),
};

/** Handles the requests of a model's or drawing's page. All other messages are left to the page around the viewer. */
export const answerPage = (viewer: OpenViewer, { action, data }: PageMessage): void => {
  if (Object.hasOwn(answers, action)) answers[action]?.(viewer, data);
};
