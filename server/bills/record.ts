type Id = number | string;

export interface Person {
  userId?: Id;
  userName?: string;
  userIdTo?: Id;
  userNameTo?: string;
  reviewed?: boolean;
  firstBrowseTime?: number;
}

interface File {
  objectId: string;
  name?: string;
}

export interface Step {
  id: number;
  billType: '整改' | '复查';
  handlerId: number;
  handlerName: string;
  handlerTitle: string;
  coperationName?: string;
  phone: string;
  commitTime: number;
  description: string;
  files: File[];
  videos: File[];
  attachmentFiles: File[];
  /** New deadline, set by a review that rejects the rectification. */
  lastRectificationDate: number | null;
  delayed: boolean;
}

/** An inspection record with all later steps. */
export interface Bill {
  id: number;
  code: string;
  projectId: string;
  inspectionType: string;
  /** Overdue is not a state of its own. It is calculated from the deadline. */
  qcState: 'staged' | 'unrectified' | 'unreviewed' | 'reviewed' | 'accepted';
  steps: Step[];
  createTime: number;
  commitTime?: number;
  updateTime: number;
  creatorId: number;
  creatorName: string;
  inspectionUserTitle: string;
  inspectionUserPhone: string;
  description: string;
  needRectification: boolean;
  lastRectificationDate?: number | null;
  flawLevel?: string;
  segmentId?: Id;
  buildingId?: Id;
  constructionCompanyId?: Id;
  responsibleUserId?: Id;
  responsibleUserPhone?: string;
  responsibleUserFirstBrowseTime?: number;
  multiReview: boolean;
  reviewers: Person[];
  notificationUsers: Person[];
  assignmentUsers: Person[];
  reviewAssignmentUsers: Person[];
  files: File[];
  videos: File[];
  attachmentFiles: File[];
  sourceModuleCode?: string;
  sourceExtData?: string;
  rectificationNotices: { name: string }[];
  /** Checkpoint, place, firms and all other members of the form. */
  [field: string]: unknown;
}

const day = 86_400_000;

export const isPerson = (person: Person, memberId: string) => String(person.userId ?? person.userIdTo) === memberId;

export const names = (people: Person[], memberId: string) => people.some((one) => isPerson(one, memberId));

/** True if the latest deadline has passed. Its whole day still counts as in time. */
export const isDelayed = ({ qcState, steps, lastRectificationDate }: Bill, now = Date.now()) => {
  const deadline = steps.findLast((step) => step.lastRectificationDate)?.lastRectificationDate ?? lastRectificationDate;
  return (qcState === 'unrectified' || qcState === 'unreviewed') && Boolean(deadline) && Number(deadline) + day < now;
};

const delayedStates: Partial<Record<Bill['qcState'], string>> = {
  unrectified: 'delayed',
  unreviewed: 'delayedUnreviewed',
};

/** True if this member has to rectify the bill: the responsible person, or one to whom the task was assigned. */
export const rectifies = (bill: Bill, memberId: string) =>
  String(bill.responsibleUserId) === memberId || names(bill.assignmentUsers, memberId);

/** True if this member has to review the bill. The creator may also review, unless all named reviewers have to. */
export const reviews = (bill: Bill, memberId: string) =>
  [...bill.reviewers, ...bill.reviewAssignmentUsers].some((one) => !one.reviewed && isPerson(one, memberId)) ||
  (!bill.multiReview && String(bill.creatorId) === memberId);

/** The bill without its steps, as one member sees it. */
export function shownBill(bill: Bill, memberId: string) {
  const { steps: _steps, ...rest } = bill;
  const delayed = isDelayed(bill);
  return {
    ...rest,
    delayed,
    qcState: delayed ? delayedStates[bill.qcState] : bill.qcState,
    isRectificationAssignment: names(bill.assignmentUsers, memberId),
  };
}
