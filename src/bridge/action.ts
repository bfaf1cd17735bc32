import type { PageView } from './PageView';
import { errorRecord } from './script';

/** The data that a page sends with an action. It is untrusted, so each action checks what it uses. */
export interface PageData {
  /** Name of the page's function that receives the answer. */
  callbackName?: string;
  /** Chosen by the page to match answers to requests. */
  key?: string;
  [member: string]: unknown;
}

/** The page's callback function. Older pages use other names for this member. */
export const callbackOf = (data: PageData): unknown => data.callBack || data.callbackName || data.callback;

interface Outcome {
  ok: boolean;
  /** The result of the action. After a failure, the value that the answer contains instead. */
  result?: unknown;
  reason: string;
  error?: unknown;
}

/** Builds the arguments for the page's callback function. */
type Form = (outcome: Outcome, data: PageData) => unknown[];

type Run<Data> = (data: Data & PageData, view: PageView) => unknown;

export interface Action {
  run: Run<PageData>;
  /** Without a form, the action answers by itself or not at all. */
  form?: Form;
  /** Argument names of the page's method, in the format of `PageMethods`. Without them, the method takes one record. */
  params?: string[];
  /** Passes the record on unchanged, because its null values may have a meaning. */
  isHandedOn?: boolean;
}

export type Plugin = Record<string, Action>;

/** Creates a type of action from the form of its answers. */
export const answeredBy =
  (form?: Form) =>
  <Data extends object = object>(run: Run<Data>, ...params: string[]): Action => ({
    run: run as Run<PageData>,
    form,
    params: params.length ? params : undefined,
  });

/** After a failure without a result of its own, the reason takes its place. Null counts as a result. */
const resultOrReason = ({ result, reason }: Outcome) => (result === undefined ? reason : result);

/** (result, ok) */
export const plain = answeredBy((outcome) =>
  outcome.ok ? [outcome.result, true] : [resultOrReason(outcome), false, outcome.reason],
);

/** (key, result, ok) */
export const keyed = answeredBy((outcome, { key }) => [
  key,
  outcome.ok ? outcome.result : resultOrReason(outcome),
  outcome.ok,
]);

/** (key, ok) */
export const acknowledged = answeredBy(({ ok, reason }, { key }) => (ok ? [key, true] : [key, false, reason]));

/** (ok), or (false, reason). If the action returns a text, it follows the ok. */
export const flag = answeredBy(({ ok, result, reason }) =>
  ok ? [true, ...(typeof result === 'string' ? [result] : [])] : [false, reason],
);

/** (ok, result, {callbackName}). Without a result, it is left out. */
export const status = answeredBy(({ ok, result, reason, error }, { callbackName }) => {
  if (!ok) return [false, { callbackName, errorMsg: reason }, errorRecord(error)];
  return result === undefined ? [true, { callbackName }] : [true, result, { callbackName }];
});

/** (value) */
export const single = answeredBy(({ ok, result, reason }) => (ok ? [result] : [null, false, reason]));

/** (…values), for answers with a form of their own. The action returns the list of arguments. */
export const list = answeredBy(({ ok, result, reason }) => (ok ? (result as unknown[]) : [null, false, reason]));

/** No answer, except that the page may be told of a failure. */
export const silent = answeredBy(undefined);
