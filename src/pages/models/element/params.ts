import type { Id } from '#/core/ids';
import type { Chooser, CreateExtra, DrawingPoint, ModelElement } from '#/preview/BimFileEntry';
import type { PreviewProps } from '#/preview/PreviewComponent';
import type { PageTypeName } from '#/preview/pageTypes';
import type { FileSegment } from '#/services/bimFiles';

/** The file that the page shows, with the place that was chosen on it before. */
export interface PlacedFile extends ModelElement, DrawingPoint {
  name?: string;
  fileId?: Id;
  /** The version in which the file lies, where it is not the latest. */
  workspaceId?: Id;
  versionIndex?: Id;
  integrateId?: Id;
}

/** With what a drawing or a model is opened. */
export interface ElementParams extends Chooser {
  relevantData?: {
    pageType?: PageTypeName;
    baseUrl?: string;
    buildingId?: Id | null;
    selectedSegment?: FileSegment;
    selectedFloor?: PreviewProps['selectedFloor'];
    /** The file takes the place of another one, whose page lies below. */
    isChange?: boolean;
    /** The user chose the file from a list, whose page lies below. */
    isFromList?: boolean;
    /** The point can be taken away. */
    needDelete?: boolean;
  };
  relevantFile?: PlacedFile;
  createExtra?: CreateExtra;
  readOnly?: boolean;
}
