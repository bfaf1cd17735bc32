import { DOCTYPE_DRAWING, DOCTYPE_MODEL, type DocType } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import { type MaybeNavigator, storage } from '#/core/session';
import type { FileSegment } from '#/services/bimFiles';

/** A point on a drawing. */
export interface DrawingPoint {
  drawingKdocFileId?: Id | null;
  drawingName?: string | null;
  drawingPositionX?: number | null;
  drawingPositionY?: number | null;
  [member: string]: unknown;
}

/** The camera position from which an element was viewed, and the point on it. */
export interface Marker {
  position?: unknown;
  positionCoordinate?: unknown;
}

/** An element of a model. */
export interface ModelElement {
  kdocFileId?: Id | null;
  elementId?: Id | null;
  elementName?: string | null;
  buildingId?: Id | null;
  buildingName?: string | null;
  markerInfo?: Marker | null;
  [member: string]: unknown;
}

/** Initial values of a new record. */
export interface CreateExtra {
  qualityType?: string | { code: string };
  /** Called instead of opening the form. */
  onCreate?: (place: object, createExtra: object) => void;
}

/** How a drawing or model is opened, directly or through a list of files. */
export interface PlaceParams {
  /** Gets the place that the user chooses, or nothing to remove the present one. The pages close themselves. */
  onChoose?: (place: object | undefined) => void;
  /** Loads the records that are already marked on a drawing or model. */
  loadDotsData?: (projectId: Id, fileId: Id) => Promise<{ data?: unknown[]; filterList?: unknown[] }>;
  onDotClick?: (dot: object, dots: object[]) => void;
  /** Initial values of a new record on the file. */
  createExtra?: CreateExtra;
}

export interface FileListParams extends PlaceParams {
  docType: DocType;
  /** The page that shows a chosen file. */
  previewPage: PageName;
  /** Passed on to that page. */
  relevantData?: {
    buildingId?: Id | null;
    buildingName?: string | null;
    /** Only the files of that building are shown. */
    buildingDisable?: boolean;
    selectedSegment?: FileSegment;
    /** Address of the store that contains the files, if it is not the default one. */
    baseUrl?: string;
    [member: string]: unknown;
  };
}

/** What a list of drawings or models needs to know. */
export const fileLists = {
  drawing: { docType: DOCTYPE_DRAWING, previewPage: 'RelevantBlueprintPage' },
  model: { docType: DOCTYPE_MODEL, previewPage: 'RelevantModlePage' },
} as const;

interface Places {
  drawing: DrawingPoint;
  model: ModelElement;
}

/** The records that get a place, each with the page types for a first choice and for another one. */
const pageTypes = {
  quality: ['PAGE_TYPE_NEW_QUALITY', 'PAGE_TYPE_EDIT_QUALITY'],
  safety: ['PAGE_TYPE_NEW_SECURITY', 'PAGE_TYPE_EDIT_SECURITY'],
  facility: ['PAGE_TYPE_NEW_EQUIPMENT', 'PAGE_TYPE_EDIT_EQUIPMENT'],
  /** Needs only a drawing, not a point on it. */
  measurement: ['PAGE_TYPE_CHOOSE_MEASUREMENT', 'PAGE_TYPE_CHOOSE_MEASUREMENT'],
  measuredArea: ['PAGE_TYPE_NEW_MEASUREMENT', 'PAGE_TYPE_EDIT_MEASUREMENT'],
} as const;

interface PlaceWish<File extends keyof Places> extends Omit<PlaceParams, 'onChoose'> {
  navigation?: MaybeNavigator;
  on: File;
  record: keyof typeof pageTypes;
  /** The present place. If it names no file, the user first chooses one. */
  place?: Places[File] | null;
  /** Shows the file as it was when `place` was chosen, not as it is now. */
  keepsVersion?: boolean;
  /** Offers the files of all versions, not only of the latest. */
  ofAllVersions?: boolean;
  relevantData?: FileListParams['relevantData'];
}

const latest = { workspaceId: undefined, versionIndex: undefined };

/**
 * Lets the user choose a point on a drawing or an element of a model. Resolves to nothing if the user removes the
 * present place, and never if the user leaves.
 */
export const choosePlace = <File extends keyof Places>(wish: PlaceWish<File>): Promise<Places[File] | undefined> =>
  new Promise((resolve) => {
    const { navigation, on, record, place, keepsVersion, ofAllVersions, relevantData, ...handedOn } = wish;
    const file: DrawingPoint & ModelElement & { name?: string } = { ...place };
    const { buildingId, buildingName, drawingName, name } = file;
    const hasPlace = !!(on === 'model' ? file.elementId : file.drawingKdocFileId);
    const pageType = pageTypes[record][hasPlace ? 1 : 0];
    const params = {
      ...handedOn,
      relevantData: { pageType, buildingId, buildingName, ...relevantData },
      onChoose: (chosen: object | undefined) => resolve(chosen as Places[File] | undefined),
    };
    const list = fileLists[on];
    const listPage = ofAllVersions ? 'BimFileHistoryVersionTreePage' : 'RelevantFileListView';
    if (!hasPlace) storage.pushNext(navigation, listPage, { ...params, ...list });
    else
      storage.pushNext(navigation, list.previewPage, {
        ...params,
        relevantFile: { ...file, ...(!keepsVersion && latest), name: drawingName ?? name },
      });
  });
