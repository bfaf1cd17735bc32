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
  /** Set by a review that sends the bill back. */
  lastRectificationDate: number | null;
  delayed: boolean;
}

/** What an inspection found, with everything that has happened to it since. */
export interface Bill {
  id: number;
  code: string;
  projectId: string;
  inspectionType: string;
  /** Whether it is overdue follows from the deadline, so no state says so here. */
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
  /** Checkpoint, place, firms and whatever else the form holds. */
  [field: string]: unknown;
}

const day = 86_400_000;

export const isPerson = (person: Person, memberId: string) => String(person.userId ?? person.userIdTo) === memberId;

export const names = (people: Person[], memberId: string) => people.some((one) => isPerson(one, memberId));

/** The latest deadline counts, to the end of its day. */
export const isDelayed = ({ qcState, steps, lastRectificationDate }: Bill, now = Date.now()) => {
  const deadline = steps.findLast((step) => step.lastRectificationDate)?.lastRectificationDate ?? lastRectificationDate;
  return (qcState === 'unrectified' || qcState === 'unreviewed') && Boolean(deadline) && Number(deadline) + day < now;
};

const delayedStates: Partial<Record<Bill['qcState'], string>> = {
  unrectified: 'delayed',
  unreviewed: 'delayedUnreviewed',
};

/** Has to rectify: the named person, or whoever the task was handed on to. */
export const rectifies = (bill: Bill, memberId: string) =>
  String(bill.responsibleUserId) === memberId || names(bill.assignmentUsers, memberId);

/** Has to review. Where all named reviewers have to, whoever raised the bill does not do so in their place. */
export const reviews = (bill: Bill, memberId: string) =>
  [...bill.reviewers, ...bill.reviewAssignmentUsers].some((one) => !one.reviewed && isPerson(one, memberId)) ||
  (!bill.multiReview && String(bill.creatorId) === memberId);

/** The bill as one person sees it, without its history. */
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
