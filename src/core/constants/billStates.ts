import { color, stateTag } from '../tokens';

/** States that the server assigns to a bill. */
export const QC_STATE_STAGED = 'staged';
export const QC_STATE_UNRECTIFIED = 'unrectified';
export const QC_STATE_DELAYED = 'delayed';
export const QC_STATE_UNREVIEWED = 'unreviewed';
export const QC_STATE_DELAYED_UNREVIEWED = 'delayedUnreviewed';
export const QC_STATE_REVIEWED = 'reviewed';
export const QC_STATE_INSPECTED = 'inspected';
export const QC_STATE_ACCEPTED = 'accepted';
export const QC_STATE_QUALIFIED = 'qualified';
export const QC_STATE_UNQUALIFIED = 'unqualified';
/** Set to "qualified" manually. */
export const QC_STATE_MEASUREMENT_QUALIFIED = 'measurementQualified';

/** Lists that are selected by what the user has to do with a bill. */
export const QC_STATE_WAIT_FOR_TRACK = 'waitForTrack';
export const QC_STATE_FILTER = 'filter';
export const QC_STATE_MY_TODO = 'myTodo';
export const QC_STATE_MY_CREATED = 'myCreated';
export const QC_STATE_NOTIFICATION_ME = 'notificationMe';

/** Records of materials and devices: not submitted yet, passed, failed. */
export const QC_STATE_EDIT = 'edit';
export const QC_STATE_STANDARD = 'standard';
export const QC_STATE_NOT_STANDARD = 'notStandard';

/** Offline changes that still have to be sent. These values are stored on the device, so they must not change. */
export const QC_STATE_Q_NEW_SAVE = 'qNewSave';
export const QC_STATE_Q_NEW_SUBMIT = 'qNewSubmit';
export const QC_STATE_Q_EDIT_SAVE = 'qEditSave';
export const QC_STATE_Q_EDIT_SUBMIT = 'qEditSubmit';
export const QC_STATE_Q_DELETE = 'qDelete';
export const QC_STATE_REPAIR_NEW_SAVE = 'repairNewSave';
export const QC_STATE_REPAIR_NEW_SUBMIT = 'repairNewSubmit';
export const QC_STATE_REPAIR_EDIT_SAVE = 'repairEditSave';
export const QC_STATE_REPAIR_EDIT_SUBMIT = 'repairEditSubmit';
export const QC_STATE_REPAIR_DELETE = 'repairDelete';
export const QC_STATE_REVIEW_NEW_SAVE = 'reviewNewSave';
export const QC_STATE_REVIEW_NEW_SUBMIT = 'reviewNewSubmit';
export const QC_STATE_REVIEW_EDIT_SAVE = 'reviewEditSave';
export const QC_STATE_REVIEW_EDIT_SUBMIT = 'reviewEditSubmit';
export const QC_STATE_REVIEW_DELETE = 'reviewDelete';
export const QC_STATE_EQUIPMENT_NEW_SAVE = 'equipmentNewSave';
export const QC_STATE_EQUIPMENT_NEW_SUBMIT = 'equipmentNewSubmit';
export const QC_STATE_EQUIPMENT_EDIT_SAVE = 'equipmentEditSave';
export const QC_STATE_EQUIPMENT_EDIT_SUBMIT = 'equipmentEditSubmit';
export const QC_STATE_EQUIPMENT_DELETE = 'equipmentDelete';
/** The server has rejected an offline change. */
export const QC_STATE_SYNC_FAILED = 'syncFailed';

/** Results of a review, and the filter for bills in any state. */
export const STATUS_ALL = '';
export const STATUS_CLOSED = 'closed';
export const STATUS_NOT_ACCEPTED = 'notAccepted';

/** Actions and history entries of a bill. The value is the text on the button. */
export const BILL_TYPE_ITEM_DELETE = '删除';
export const BILL_TYPE_ITEM_SUBMIT = '提交';
export const BILL_TYPE_ITEM_INSPECT = '检查';
export const BILL_TYPE_ITEM_REVIEW = '复查';
export const BILL_TYPE_ITEM_RECTIFY = '整改';
export const BILL_TYPE_ITEM_QUALIFIED_MANUAL = '设为合格';

const stateNames: Record<string, string> = {
  [QC_STATE_STAGED]: '待提交',
  [QC_STATE_UNRECTIFIED]: '待整改',
  [QC_STATE_DELAYED]: '已超期',
  [QC_STATE_UNREVIEWED]: '待复查',
  [QC_STATE_DELAYED_UNREVIEWED]: '复查超期',
  [QC_STATE_REVIEWED]: '已关闭',
  [QC_STATE_INSPECTED]: '已检查',
  [QC_STATE_ACCEPTED]: '已验收',
  [QC_STATE_QUALIFIED]: '合格',
  [QC_STATE_UNQUALIFIED]: '不合格',
  [QC_STATE_MEASUREMENT_QUALIFIED]: '合格',
  [QC_STATE_EDIT]: '待提交',
  [QC_STATE_STANDARD]: '合格',
  [QC_STATE_NOT_STANDARD]: '不合格',
  [QC_STATE_SYNC_FAILED]: '同步失败',
  UNSTARTED: '未开始',
  PROCESSING: '进行中',
  FINISHED: '已完成',
};

const offlineState = /^(q|repair|review|equipment)(New|Edit)?(Save|Submit|Delete)$/;

/** Returns the name of a state, given as its code or in a record. Empty for an unknown state. */
export function toQcStateShow(state: string | { qcState?: string } | null | undefined): string {
  const code = (typeof state === 'object' ? state?.qcState : state) ?? '';
  return stateNames[code] ?? (offlineState.test(code) ? (code.endsWith('Save') ? '待提交' : '待同步') : '');
}

type Meaning = keyof typeof stateTag;

const meanings: Record<string, Meaning> = {
  待整改: 'act',
  已超期: 'act',
  已逾期: 'act',
  逾期未完成: 'act',
  复查超期: 'act',
  不合格: 'act',
  同步失败: 'act',
  [BILL_TYPE_ITEM_DELETE]: 'act',
  [BILL_TYPE_ITEM_RECTIFY]: 'act',
  待复查: 'waiting',
  待同步: 'waiting',
  进行中: 'waiting',
  逾期完成: 'waiting',
  [BILL_TYPE_ITEM_REVIEW]: 'waiting',
  已关闭: 'done',
  已检查: 'done',
  已验收: 'done',
  已同步: 'done',
  已完成: 'done',
  按时完成: 'done',
  合格: 'done',
  [BILL_TYPE_ITEM_SUBMIT]: 'done',
  [BILL_TYPE_ITEM_QUALIFIED_MANUAL]: 'done',
  待提交: 'draft',
  未开始: 'draft',
  [BILL_TYPE_ITEM_INSPECT]: 'draft',
};

/** Colours of the tag for a state, an action or a history entry, by its name. */
export const tagOf = (word: string): (typeof stateTag)[Meaning] | undefined => {
  const meaning = meanings[word];
  return meaning && stateTag[meaning];
};

/** Colour for a state, an action's button or a history entry, by its name. */
export function toBillTypeColor(word: string): string | undefined;
export function toBillTypeColor(word: string, fallback: string): string;
export function toBillTypeColor(word: string, fallback?: string): string | undefined {
  return tagOf(word)?.text ?? fallback;
}

/** Text colour for the name of a state. */
export const toQcStateShowColor = (
  state: Parameters<typeof toQcStateShow>[0],
  fallback: string = stateTag.draft.text,
): string => toBillTypeColor(toQcStateShow(state), fallback);

const nextSteps: Record<string, string> = {
  [QC_STATE_STAGED]: BILL_TYPE_ITEM_SUBMIT,
  [QC_STATE_UNRECTIFIED]: BILL_TYPE_ITEM_RECTIFY,
  [QC_STATE_DELAYED]: BILL_TYPE_ITEM_RECTIFY,
  [QC_STATE_UNREVIEWED]: BILL_TYPE_ITEM_REVIEW,
  [QC_STATE_DELAYED_UNREVIEWED]: BILL_TYPE_ITEM_REVIEW,
};

/** Returns the next step for a state. For the type of an inspection, returns the name of its first history entry. */
export const toBillType = (stateOrType: string): string => nextSteps[stateOrType] ?? BILL_TYPE_ITEM_INSPECT;

/** The responsible person has to rectify something. */
export const waitsForRectification = (state = ''): boolean => nextSteps[state] === BILL_TYPE_ITEM_RECTIFY;

/** The rectification has to be reviewed. */
export const waitsForReview = (state = ''): boolean => nextSteps[state] === BILL_TYPE_ITEM_REVIEW;

/** The result of a measured item, or null if there is none yet. */
export const toMeasurementQualifiedName = (isOk: boolean | null | undefined): string =>
  isOk === true ? '合格' : isOk === false ? '不合格' : '未完成';

/** A burst point is a reading far outside the tolerance. */
export function toMeasurementQualifiedColor(isOk: boolean | null | undefined, isBurstPoint = false): string {
  if (isBurstPoint) return '#BB0000';
  return isOk === true ? color.good : isOk === false ? color.bad : '#98A2B3';
}
