import {
  QC_STATE_EDIT,
  QC_STATE_FILTER,
  QC_STATE_MY_CREATED,
  QC_STATE_MY_TODO,
  QC_STATE_NOT_STANDARD,
  QC_STATE_NOTIFICATION_ME,
  QC_STATE_QUALIFIED,
  QC_STATE_STAGED,
  QC_STATE_STANDARD,
  QC_STATE_UNQUALIFIED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
  QC_STATE_WAIT_FOR_TRACK,
} from './billStates';

/** A tab above a list, and the state by which its list is filtered. */
export interface ListTab {
  name: string;
  state: string;
}

const codes = (tabs: readonly ListTab[]): string[] => tabs.map((tab) => tab.state);

const all: ListTab = { name: '全部', state: '' };
const drafts: ListTab = { name: '待提交', state: QC_STATE_STAGED };
const filter: ListTab = { name: '筛选', state: QC_STATE_FILTER };

export const CLASSIFY_STATUS_LIST_NEW: readonly ListTab[] = [
  all,
  { name: '待处理', state: QC_STATE_WAIT_FOR_TRACK },
  drafts,
  filter,
];
export const CLASSIFY_STATES = codes(CLASSIFY_STATUS_LIST_NEW);

/** Good practice needs no follow-up, so there is no tab for pending bills. */
export const CLASSIFY_STATUS_PRACTICE_LIST_NEW: readonly ListTab[] = [all, drafts, filter];
export const CLASSIFY_STATUS_SAFETY_PRACTICE_LIST_NEW = CLASSIFY_STATUS_PRACTICE_LIST_NEW;

/** The second tab is hidden for contractors. */
export const MEASUREMENT_CLASSIFY_STATUS_LIST: readonly ListTab[] = [
  all,
  drafts,
  { name: '待整改', state: QC_STATE_UNRECTIFIED },
  { name: '待复查', state: QC_STATE_UNREVIEWED },
  { name: '不合格', state: QC_STATE_UNQUALIFIED },
  { name: '合格', state: QC_STATE_QUALIFIED },
];
export const MEASUREMENT_CLASSIFY_STATES = codes(MEASUREMENT_CLASSIFY_STATUS_LIST);
export const MEASUREMENT_CLASSIFY_STATES_SUMMARY = MEASUREMENT_CLASSIFY_STATES;

/** Acceptance of materials and devices: tabs for contractors, and for those who check them. */
export const EQUIPMENT_CLASSIFY_STATUS_LIST: readonly ListTab[] = [
  { name: '我创建的', state: QC_STATE_MY_CREATED },
  { name: '抄送我的', state: QC_STATE_NOTIFICATION_ME },
  all,
  filter,
];
export const EQUIPMENT_CLASSIFY_STATUS_LIST_JL: readonly ListTab[] = [
  { name: '待处理', state: QC_STATE_MY_TODO },
  ...EQUIPMENT_CLASSIFY_STATUS_LIST.slice(1),
];

/** Tabs of the older entry records. Their counts have the same names. */
export const EQUIPMENT_CLASSIFY_STATES = ['all', QC_STATE_EDIT, QC_STATE_STANDARD, QC_STATE_NOT_STANDARD] as const;
export const EQUIPMENT_CLASSIFY_STATES_SUMMARY = EQUIPMENT_CLASSIFY_STATES;
