import type { Id } from '#/core/ids';
import type { BillFileRecord } from '../bills';

/** The limit of a range. Without `containBoundary`, the value itself is outside. */
export interface Bound {
  value?: number | string | null;
  containBoundary?: boolean;
}

export interface Range {
  min?: Bound | null;
  max?: Bound | null;
  unit?: string | null;
}

/** How often an item is measured in each area, and how its readings are judged. */
export interface ItemStandard {
  id: Id;
  name?: string;
  standard?: Range | null;
  /** The wider range. A reading outside it is a burst point. */
  burstPointStandard?: Range | null;
  judgeType?: { code?: string; name?: string; hasDesignValue?: boolean | null } | null;
  checkPointCount?: number | null;
  groupNum?: number | null;
  groupRule?: { name?: string; detail?: string } | null;
  description?: string | null;
  files?: BillFileRecord[] | null;
}

/** True means qualified, false not qualified, and null that there is no verdict yet. */
export type Verdict = boolean | null;

interface Reading {
  /** The position within the point. */
  index: number;
  value?: number | string | null;
}

export interface CheckPoint {
  measureValues?: Reading[];
  isOk?: Verdict;
  isBurstPoint?: boolean;
}

export interface MeasureArea {
  areaRecords?: CheckPoint[];
  /** Older bills have the readings directly in the area, without points. */
  measureValues?: Reading[];
  isOk?: Verdict;
  drawingPositionX?: number;
  drawingPositionY?: number;
}

/** One item of a bill with all its measurements. */
export interface MeasurementItemRecord {
  itemId: Id;
  /** The bill. Set on records that are sent. */
  inspectionId?: Id;
  /** The review to which a record is added. */
  isReviewRecord?: Id;
  itemName?: string;
  isOk?: Verdict;
  designValues?: { value?: number | string | null }[];
  measurementRecords?: MeasureArea[];
  files?: BillFileRecord[];
  standard?: Range | null;
  checkPointCount?: number | null;
  groupNum?: number | null;
}

/** A party that takes part in a measurement. */
export interface Participant {
  code: string;
  name: string;
}

/** What is measured: the place, the type of work and the items. */
export interface MeasurementBaseInfo {
  /** The element of a model that is measured. */
  kdocFileId?: Id | null;
  elementId?: Id | null;
  elementName?: string | null;
  checkTypeCode?: string;
  checkTypeName?: string;
  deptTypes?: Participant[];
  buildingId?: Id;
  buildingName?: string;
  buildingUnitId?: Id;
  buildingUnitName?: string;
  floorId?: Id;
  floorName?: string;
  roomId?: Id;
  roomName?: string;
  partialId?: Id;
  partialName?: string;
  drawingKdocFileId?: string | null;
  drawingName?: string | null;
  docType?: number;
  items?: Pick<MeasurementItemRecord, 'itemId' | 'itemName'>[];
  projectId?: Id;
  projectName?: string;
  inspectionCompanyId?: Id;
  inspectionCompanyName?: string;
}

/** The result of a measurement, and who has to correct the failed items. */
export interface MeasurementStateInfo {
  inspectionId: Id;
  isOk: Verdict;
  needRectification: boolean;
  lastRectificationDate: number | null;
  constructionCompanyId: Id | null;
  constructionCompanyName: string | null;
  responsibleUserId: Id | null;
  responsibleUserName: string | null;
  responsibleUserTitle: string | null;
}

export interface MeasurementInfo
  extends Omit<MeasurementBaseInfo, 'items'>,
    Partial<Omit<MeasurementStateInfo, 'inspectionId'>> {
  id: Id;
  code?: string;
  inspectionType?: string;
  qcState: string;
  isManualSet?: boolean;
  creatorId?: Id;
  creatorName?: string;
  inspectionUserTitle?: string;
  commitTime?: number;
  updateTime?: number;
  stageName?: string;
  drawingPositionX?: number;
  drawingPositionY?: number;
  isRectificationAssignment?: boolean;
  assignmentUsers?: { userIdTo?: Id; userNameTo?: string }[];
  items?: MeasurementItemRecord[];
}

/** A rectification, or the review that followed it. */
export interface MeasurementProgress {
  id: Id;
  billType: string;
  handlerName?: string;
  handlerTitle?: string;
  commitTime?: number;
  isOk?: Verdict;
  description?: string;
  lastRectificationDate?: number | null;
  items?: MeasurementItemRecord[];
  files?: BillFileRecord[];
}

export interface MeasurementBill {
  inspectionInfo: MeasurementInfo;
  /** Oldest first. */
  progressInfos: MeasurementProgress[];
}

/** The failed items of a bill, measured again after their rectification. */
export interface MeasurementReview {
  id: Id;
  inspectionId: Id;
  rectificationId?: Id;
  description?: string;
  items?: MeasurementItemRecord[];
}

/** Changes of a bill. The given fields replace those on the server, all others stay. */
export interface MeasurementBody {
  baseInfo?: MeasurementBaseInfo;
  stateInfo?: Partial<MeasurementStateInfo>;
  records?: MeasurementItemRecord[];
}

export interface ReviewBody {
  baseInfo?: { inspectionId: Id; rectificationId: Id };
  stateInfo?: Partial<MeasurementStateInfo> & { rectificationId: Id; status: string; description?: string };
  records?: MeasurementItemRecord[];
}

interface MeasurableItem {
  id: Id;
  name?: string;
  /** The types of elements at which the item is measured. */
  elementTypes?: { elementTypeId: Id }[];
}

/** A node of the item catalogue: a type of work, below it a subject, and in the subject its items. */
export interface MeasurementNode {
  id: Id;
  parentId?: Id | null;
  name?: string;
  /** Set on subjects, whose items have a list of their own. */
  hasContent?: boolean;
  items?: MeasurableItem[];
  elementTypes?: MeasurableItem['elementTypes'];
}
