import type { Ref } from 'react';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import type { MaybeNavigator } from '#/core/session';
import type { WebPageMessage, WebPageSource } from '#/platform/window/WebPage';
import type { PreviewType } from '../previewTypes';
import type { FileMeta } from './loadedFile';

/** Attributes under one heading. */
export interface PropertyGroup {
  group: string;
  items: { key: string; value?: string | number | null; valueColor?: string }[];
}

/** What pages ask of the viewer that shows. */
export interface PreviewHandle {
  reload?: (params: { containerId?: Id; integrateId?: Id; buildingName?: string }) => void;
  injectJavaScript?: (script: string) => void;
}

export interface PreviewProps {
  ref?: Ref<PreviewHandle>;
  type: PreviewType;
  fileName?: string;
  containerId?: Id;
  fileId?: Id;
  versionIndex?: Id;
  baseUrl?: string;
  /** A markup that is shown on the file. */
  xdata?: string;
  integrateId?: Id;
  buildingName?: string;
  /** A drawing of a model: by its token, or from the package on the device. */
  viewId?: Id;
  viewToken?: string;
  /** Another token for the same; the model from which it comes may have been open for long. */
  renewToken?: () => Promise<string | undefined>;
  offlineUrl?: string;
  /** The page that shows a drawing of a model. */
  modelDrawingPage?: PageName;
  navigation?: MaybeNavigator;
  /** Of a page that shows an address: that address. */
  source?: WebPageSource;
  /** A touch places a point for a new record. */
  processTouch?: boolean;
  /** The only floor that shows at first. */
  selectedFloor?: { id?: Id; modelFloorId?: Id };
  /** More groups for the attributes of an element. */
  getExtraProperties?: (data: { elementId?: Id }) => PropertyGroup[] | null | undefined;
  loadError?: (error: unknown) => void;
  onLoadFileMeta?: (file?: FileMeta) => void;
  onMessage?: (message: WebPageMessage) => void;
}
