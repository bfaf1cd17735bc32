import type { Id } from '#/core/ids';

/** What kind of bill it is, as the server names it. */
export type BillTypeCode = 'inspection' | 'practice' | 'acceptance' | 'acceptance_new';

type FlawLevel = 'GENERAL' | 'LARGER' | 'MAJOR';

/** Somebody named on a bill; people to whom a task was handed on stand under the second pair. */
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
  /** Missing while the file lies on the device only. */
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
  /** Set for videos that stand among pictures. */
  type?: string;
}

interface BillFiles {
  files?: BillFileRecord[];
  videos?: BillFileRecord[];
  attachmentFiles?: BillFileRecord[];
}

/** Where on the site, from the section down to the room. */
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

/** Something that is checked for hazards, with what a bill for it starts from. */
export interface HazardItem {
  id: Id;
  parentId?: Id | null;
  name?: string;
  code?: string;
  /** The name of the kind of hazard. */
  type?: string;
  flawLevel?: string | null;
  /** Standard phrases, one a line. */
  description?: string | null;
  rectificationDescription?: string | null;
  /** Days until the deadline. */
  lastRectificationDate?: number | string | null;
  /** How it is checked. */
  detail?: string | null;
}

/** What only bills about safety hold. */
interface HazardFields {
  /** Whether it is the site itself, the workers' quarters or the offices. */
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
  /** The deadline is the one that the bill had, although its standard counts days from today. */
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

/** A bill as the server answers it. */
export interface BillInfo extends BillBody {
  id: Id;
  /** One of the `QC_STATE_…` codes. */
  qcState: string;
  delayed?: boolean;
  /** Only the named reviewers review, not whoever created the bill. */
  multiReview?: boolean;
  /** The rectification was handed on to the user who asks. */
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

/** A bill as drawings and models mark it. */
export interface PlacedBill {
  inspectionId: Id;
  inspectionType: BillTypeCode;
  qcState: string;
  responsibleUserId?: Id;
  inspectionUserId?: Id;
  /** The user reviews it, or has its rectification in hand. */
  isCc?: boolean;
  isRectificationAssignment?: boolean;
  /** The element of a model. */
  elementId?: Id;
  /** From where the element was seen, and the point on it: JSON texts. */
  position?: string;
  positionCoordinate?: string;
  /** The point on a drawing. */
  drawingPositionX?: number;
  drawingPositionY?: number;
}

export interface BillDetail {
  inspectionInfo: BillInfo;
  /** Oldest first; none for good practice. */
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
  /** The newest step of the bill, or the bill itself while it has none. */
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

/** Hands a task on to one person. */
export interface AssignmentRecord {
  inspectionId: Id;
  assignmentUsers: [{ userIdTo: Id; userNameTo: string }];
}
