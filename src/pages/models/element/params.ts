import type { Id } from '#/core/ids';
import type { PreviewProps } from '#/preview/PreviewComponent';
import type { PageTypeName } from '#/preview/pageTypes';
import type { DrawingPoint, ModelElement, PlaceParams } from '#/preview/places';
import type { FileSegment } from '#/services/bimFiles';

/** The file that the page shows, with the place that was already chosen on it. */
export interface PlacedFile extends ModelElement, DrawingPoint {
  name?: string;
  fileId?: Id;
  /** The version that contains the file, if it is not the latest. */
  workspaceId?: Id;
  versionIndex?: Id;
  integrateId?: Id;
}

/** The parameters with which a drawing or a model is opened. */
export interface ElementParams extends PlaceParams {
  relevantData?: {
    pageType?: PageTypeName;
    baseUrl?: string;
    buildingId?: Id | null;
    selectedSegment?: FileSegment;
    selectedFloor?: PreviewProps['selectedFloor'];
    /** The file replaces another one, whose page lies below. */
    isChange?: boolean;
    /** The user chose the file from a list, whose page lies below. */
    isFromList?: boolean;
    /** The user can remove the point. */
    needDelete?: boolean;
  };
  relevantFile?: PlacedFile;
  readOnly?: boolean;
}
