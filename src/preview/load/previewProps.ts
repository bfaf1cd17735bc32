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

/** Functions of the open viewer for the page around it. */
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
  /** Markup to show on the file. */
  xdata?: string;
  integrateId?: Id;
  buildingName?: string;
  /** A drawing of a model, by its token or from the package on the device. */
  viewId?: Id;
  viewToken?: string;
  /** Gets a new token for the same drawing, since the model may have been open for longer than its token is valid. */
  renewToken?: () => Promise<string | undefined>;
  offlineUrl?: string;
  /** The page that shows drawings of a model. */
  modelDrawingPage?: PageName;
  navigation?: MaybeNavigator;
  /** The address to show, for the type "custom_url". */
  source?: WebPageSource;
  /** A tap places a point for a new record. */
  processTouch?: boolean;
  /** The only floor that is shown at first. */
  selectedFloor?: { id?: Id; modelFloorId?: Id };
  /** Additional groups for the attributes of an element. */
  getExtraProperties?: (data: { elementId?: Id }) => PropertyGroup[] | null | undefined;
  loadError?: (error: unknown) => void;
  onLoadFileMeta?: (file?: FileMeta) => void;
  onMessage?: (message: WebPageMessage) => void;
}
