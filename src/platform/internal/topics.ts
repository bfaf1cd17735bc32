import type { BluetoothDevice } from './bluetooth';

/** What web pages may do with one of the client's events. They cannot use events that are not listed below. */
type PageAccess = 'none' | 'receive' | 'receive and send';

interface TopicEntry<Args extends unknown[]> {
  pages: PageAccess;
  /** Only for the type checker. */
  args?: Args;
}

const topic = <Args extends unknown[]>(pages: PageAccess): TopicEntry<Args> => ({ pages });

/** "Something changed, reload": the data is an empty object or missing. */
const refresh = topic<[data?: unknown]>('receive and send');

declare const carried: unique symbol;

/** An event that belongs to one part of the client, with its arguments. Listeners import it from that part. */
export type OwnTopic<Args extends unknown[] = unknown[]> = string & { readonly [carried]: Args };

export const ownTopic = <Args extends unknown[] = []>(name: string) => name as OwnTopic<Args>;

type Cancel = () => void;

/** The events that several parts of the client share, with their arguments. */
const entries = {
  mainRefresh: refresh,
  quality_refreshElements: refresh,
  safety_refreshElements: refresh,
  measurement_refreshElements: refresh,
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
  webViewUpdate: refresh,
  taskStateUpdate: topic<[task: unknown]>('receive'),
  taskProcessUpdate: topic<[progress: { id: string; length: number; progress: number }]>('receive'),

  AppWatermarkUpdate: topic<[data?: unknown]>('none'),
  AppEventUpdate: topic<[text: string]>('none'),
  ToastViewUpdate: topic<[state: { loading: boolean; content?: string }]>('none'),
  onPushMessage: topic<[message: { mobileData: string; tenantId: string }]>('none'),
  BleDataUpdate: topic<[reading: unknown]>('none'),
  BleStateChange: topic<[isConnected: boolean, about: { peripheral: BluetoothDevice }]>('none'),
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

export type Topic = keyof typeof entries;
export type TopicArguments<T extends Topic> = (typeof entries)[T] extends TopicEntry<infer Args> ? Args : never;

/** The event behind a name that web pages have agreed on among themselves. */
export const namedTopic = (name: string): OwnTopic => ownTopic(`page ${name}`);

/**
 * Returns the event for a name that a web page uses, or nothing if the page may not use it that way. Names that are not
 * listed above are for messages between pages, and never trigger an internal event of the client.
 */
export const pageTopic = (name: string, use: 'receive' | 'send'): OwnTopic | undefined => {
  if (!Object.hasOwn(entries, name)) return namedTopic(name);
  const { pages } = entries[name as Topic];
  return pages === 'receive and send' || pages === use ? ownTopic(name) : undefined;
};
