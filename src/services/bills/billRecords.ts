import type { Id } from '#/core/ids';

/** The type of a bill, as the server names it. */
export type BillTypeCode = 'inspection' | 'practice' | 'acceptance' | 'acceptance_new';

type FlawLevel = 'GENERAL' | 'LARGER' | 'MAJOR';

/** A person named on a bill. The second pair of fields names the person to whom a task was delegated. */
export interface BillPersonEntry {
  userId?: Id;
  userName?: string;
  userIdTo?: Id;
  userNameTo?: string;
  reviewed?: boolean;
  /** When this person first opened the bill. */
  firstBrowseTime?: number;
}

export interface BillFileRecord {
  /** Missing until the file is uploaded. */
  objectId?: string;
  name: string;
  extension?: string;
  length?: number;
  digest?: string;
  uploadTime?: number;
  lastModified?: number;
  index?: number;
  url?: string;
  path?: string;
  /** Set for videos in a list of pictures. */
  type?: string;
}

interface BillFiles {
  files?: BillFileRecord[];
  videos?: BillFileRecord[];
  attachmentFiles?: BillFileRecord[];
}

/** The place on site, from the section down to the room. */
export interface BillPlace {
  segmentId?: Id;
  segmentName?: string;
  buildingId?: Id;
  buildingName?: string;
  unitId?: Id;
  unitName?: string;
  floorId?: Id;
  floorName?: string;
  roomId?: Id;
  roomName?: string;
  otherBuildingId?: Id;
  otherBuildingName?: string;
  otherBuildingCode?: string;
}

/** The point on a drawing or in a model at which the problem was found. Positions are JSON texts. */
export interface BillMark {
  drawingKdocFileId?: string;
  drawingName?: string;
  drawingPositionX?: number;
  drawingPositionY?: number;
  kdocFileId?: string;
  elementId?: string;
  elementName?: string;
  position?: string;
  positionCoordinate?: string;
  baseUrl?: string;
  containerId?: string;
  integrationModelKdocFileId?: string;
  integrationModelElementId?: string;
  integrationModelElementName?: string;
  integrationModelName?: string;
  integrationModelVersion?: string;
  integrationModelPosition?: string;
  integrationModelPositionCoordinate?: string;
}

/** An item that is checked for hazards, with the defaults of a bill for it. */
export interface HazardItem {
  id: Id;
  parentId?: Id | null;
  name?: string;
  code?: string;
  /** The name of the hazard type. */
  type?: string;
  flawLevel?: string | null;
  /** Standard phrases, one per line. */
  description?: string | null;
  rectificationDescription?: string | null;
  /** Days until the deadline. */
  lastRectificationDate?: number | string | null;
  /** How to check it. */
  detail?: string | null;
}

/** Fields that only safety bills have. */
interface HazardFields {
  /** The site itself, the workers' quarters or the offices. */
  addressCode?: string;
  addressName?: string;
  lurkingPerilTypeCode?: string;
  lurkingPerilTypeName?: string;
  lurkingPerilItems?: HazardItem[];
}

/** What the client sends to create or change a bill. Times are milliseconds, people are member ids. */
export interface BillBody extends BillFiles, BillPlace, BillMark, HazardFields {
  /** Begins with "_" while the bill exists on the device only. */
  id?: Id;
  code?: string;
  inspectionType: BillTypeCode;
  projectId?: Id;
  projectName?: string;
  description?: string;
  rectificationDescription?: string;
  needRectification?: boolean;
  /** The deadline. */
  lastRectificationDate?: number | '' | null;
  /**
   * The deadline is the one stored with the bill. Without this, the deadline is counted from today by the item's
   * standard.
   */
  isEntity?: true;
  flawLevel?: FlawLevel;
  qualityCheckpointId?: Id;
  qualityCheckpointName?: string;
  /** The names above the checkpoint, each followed by "/". */
  qualityCheckpointFullPath?: string;
  inspectionCompanyId?: Id;
  inspectionCompanyName?: string;
  /** The firm that has to rectify, or that is commended. */
  constructionCompanyId?: Id;
  constructionCompanyName?: string;
  notifyAllConstructionDept?: boolean;
  responsibleUserId?: Id;
  responsibleUserName?: string;
  responsibleUserTitle?: string;
  reviewers?: BillPersonEntry[];
  notificationUsers?: BillPersonEntry[];
  /** The outside firm's problem from which the bill was made: a module code, and JSON text with its `id`. */
  sourceModuleCode?: string;
  sourceExtData?: string;
  /** Another record to which the bill belongs. */
  relation?: unknown;
}

/** A bill as the server returns it. */
export interface BillInfo extends BillBody {
  id: Id;
  /** One of the `QC_STATE_…` codes. */
  qcState: string;
  delayed?: boolean;
  /** Only the named reviewers may review the bill, not its creator. */
  multiReview?: boolean;
  /** The rectification was delegated to the current user. */
  isRectificationAssignment?: boolean;
  createTime?: number;
  commitTime?: number;
  updateTime?: number;
  inspectionDate?: number;
  creatorId?: Id;
  creatorName?: string;
  inspectionUserTitle?: string;
  inspectionUserPhone?: string;
  responsibleUserPhone?: string;
  responsibleUserFirstBrowseTime?: number;
  assignmentUsers?: BillPersonEntry[];
  reviewAssignmentUsers?: BillPersonEntry[];
  sourceModuleName?: string;
  rectificationNotices?: { name: string }[];
  reportingTaskId?: string;
  taskName?: string;
}

/** A rectification or a review. */
export interface ProgressInfo extends BillFiles {
  id: Id;
  code?: string;
  billType: '整改' | '复查';
  commitTime?: number;
  handleDate?: number;
  handlerId?: Id;
  handlerName?: string;
  handlerTitle?: string;
  /** The handler's unit. */
  coperationName?: string;
  phone?: string;
  description?: string;
  rectificationDescription?: string;
  flawLevel?: FlawLevel;
  /** The new deadline of a review that sends the bill back. */
  lastRectificationDate?: number | null;
  delayed?: boolean;
}

/** A bill as it is marked on drawings and models. */
export interface PlacedBill {
  inspectionId: Id;
  inspectionType: BillTypeCode;
  qcState: string;
  responsibleUserId?: Id;
  inspectionUserId?: Id;
  /** The user reviews the bill, or its rectification was delegated to the user. */
  isCc?: boolean;
  isRectificationAssignment?: boolean;
  /** The element of a model. */
  elementId?: Id;
  /** The camera position and the picked point, as JSON texts. */
  position?: string;
  positionCoordinate?: string;
  /** The point on a drawing. */
  drawingPositionX?: number;
  drawingPositionY?: number;
}

export interface BillDetail {
  inspectionInfo: BillInfo;
  /** Oldest first. Empty for good practice. */
  progressInfos: ProgressInfo[];
}

interface FollowUpRecord {
  code?: string;
  description: string;
  inspectionId: Id;
  files: BillFileRecord[];
  videos?: BillFileRecord[];
}

export interface RectificationRecord extends FollowUpRecord {
  /** The newest step of the bill, or the bill itself if it has none. */
  flawId: Id;
}

export interface ReviewRecord extends FollowUpRecord {
  /** `STATUS_CLOSED` or `STATUS_NOT_ACCEPTED`. */
  status: string;
  lastRectificationDate: number | '' | null;
  /** As on the bill. */
  isEntity?: true;
  /** The newest rectification. */
  rectificationId: Id;
}

/** Delegates a task to one person. */
export interface AssignmentRecord {
  inspectionId: Id;
  assignmentUsers: [{ userIdTo: Id; userNameTo: string }];
}
