/** What web pages may do with an event of the client. Names that are not listed here are theirs to use. */
type PageAccess = 'none' | 'hear' | 'hear and send';

interface TopicEntry<Args extends unknown[]> {
  pages: PageAccess;
  /** Exists for the type checker only. */
  args?: Args;
}

const topic = <Args extends unknown[]>(pages: PageAccess): TopicEntry<Args> => ({ pages });

/** "Something changed, load again": the data is an empty record or missing. */
const refresh = topic<[data?: unknown]>('hear and send');

type Cancel = () => void;

/** The events that several parts of the client share, with the arguments they carry. */
const entries = {
  mainRefresh: refresh,
  quality_refreshElements: refresh,
  safety_refreshElements: refresh,
  measurement_refreshElements: refresh,
  point_refresh: refresh,
  async_refresh: refresh,
  follow_num: refresh,
  MY_TO_DO_LIST: refresh,
  TASK_APPROVAL_LIST: refresh,
  TASK_APPROVAL_LIST_MAIN: refresh,
  UPDATE_PROCESS_LIST: refresh,
  UPDATE_STATE_ALL: refresh,
  UPDATE_STATE_EDIT: refresh,
  UPDATE_STATE_OVERDUE: refresh,
  UPDATE_STATE_OVER: refresh,
  UPDATE_STATE_DETAIL: refresh,
  UPDATE_STATE_FILTER: refresh,
  taskStateUpdate: topic<[task: unknown]>('hear'),
  taskProcessUpdate: topic<[progress: { id: string; length: number; progress: number }]>('hear'),

  AppWatermarkUpdate: topic<[data?: unknown]>('none'),
  AppEventUpdate: topic<[text: string]>('none'),
  ToastViewUpdate: topic<[state: { loading: boolean; content?: string }]>('none'),
  onPushMessage: topic<[message: { mobileData: string; tenantId: string }]>('none'),
  BleDataUpdate: topic<[reading: unknown]>('none'),
  BleStateChange: topic<[state: unknown]>('none'),
  cameraFinish: topic<[]>('none'),
  fillLoginSmsCode: topic<[message: { smsBody: string }]>('none'),
  uploadProcessStart: topic<[key: string, ok: unknown, cancel: Cancel]>('none'),
  uploadProcessPercent: topic<[key: string, written: number, total: number, ok: unknown, cancel: Cancel]>('none'),
  uploadProcessFinished: topic<[key: string, ok: unknown]>('none'),
  uploadProcessError: topic<[key: string, error: unknown]>('none'),
  uploadProcessCancel: topic<[key: string]>('none'),
  transUpdate: topic<[key: string | null, failed?: boolean, started?: boolean, item?: unknown]>('none'),
  transProcessView: topic<[key: string, phase: unknown, progress: number, total: number, item?: unknown]>('none'),
};

/** Events whose names end with a key of their own; their data is for the client alone. */
const privateFamilies = ['TaskQueueUpdate_'];

export type Topic = keyof typeof entries;
export type TopicArguments<T extends Topic> = (typeof entries)[T] extends TopicEntry<infer Args> ? Args : never;

const accessOf = (name: string): PageAccess => {
  if (Object.hasOwn(entries, name)) return entries[name as Topic].pages;
  return privateFamilies.some((family) => name.startsWith(family)) ? 'none' : 'hear and send';
};

export const pagesMayHear = (name: string): boolean => accessOf(name) !== 'none';
export const pagesMaySend = (name: string): boolean => accessOf(name) === 'hear and send';
