import type { PageView } from './PageView';
import { errorRecord } from './script';

/** What a page sends with an action. It comes from outside, so an action checks what it relies on. */
export interface PageData {
  /** The page's function that gets the answer. */
  callbackName?: string;
  /** Chosen by the page, which tells answers apart by it. */
  key?: string;
  [member: string]: unknown;
}

/** The page's function; older pages name it in other ways. */
export const callbackOf = (data: PageData): unknown => data.callBack || data.callbackName || data.callback;

interface Outcome {
  ok: boolean;
  /** What the action brought; for a failure what its answer carries in place of a result. */
  result?: unknown;
  reason: string;
  error?: unknown;
}

/** The arguments with which the page's function is called. */
type Form = (outcome: Outcome, data: PageData) => unknown[];

type Run<Data> = (data: Data & PageData, view: PageView) => unknown;

export interface Action {
  run: Run<PageData>;
  /** An action without a form answers by itself, or not at all. */
  form?: Form;
  /** Arguments of the page's method, as `PageMethods` names them; without them it takes one record. */
  params?: string[];
  /** Hands the record on to others as it is, where null may mean something. */
  isHandedOn?: boolean;
}

export type Plugin = Record<string, Action>;

/** Makes a kind of action from the form of its answer. */
export const answeredBy =
  (form?: Form) =>
  <Data extends object = object>(run: Run<Data>, ...params: string[]): Action => ({
    run: run as Run<PageData>,
    form,
    params: params.length ? params : undefined,
  });

/** Null stands for nothing where a page expects a result. */
const insteadOf = ({ result, reason }: Outcome) => (result === undefined ? reason : result);

/** (result, ok) */
export const plain = answeredBy((outcome) =>
  outcome.ok ? [outcome.result, true] : [insteadOf(outcome), false, outcome.reason],
);

/** (key, result, ok) */
export const keyed = answeredBy((outcome, { key }) => [
  key,
  outcome.ok ? outcome.result : insteadOf(outcome),
  outcome.ok,
]);

/** (key, ok) */
export const acknowledged = answeredBy(({ ok, reason }, { key }) => (ok ? [key, true] : [key, false, reason]));

/** (ok), or (false, reason); a text that the action gives follows the ok. */
export const flag = answeredBy(({ ok, result, reason }) =>
  ok ? [true, ...(typeof result === 'string' ? [result] : [])] : [false, reason],
);

/** (ok, result, {callbackName}); an action without a result leaves it out. */
export const status = answeredBy(({ ok, result, reason, error }, { callbackName }) => {
  if (!ok) return [false, { callbackName, errorMsg: reason }, errorRecord(error)];
  return result === undefined ? [true, { callbackName }] : [true, result, { callbackName }];
});

/** (value) */
export const single = answeredBy(({ ok, result, reason }) => (ok ? [result] : [null, false, reason]));

/** (…values), for answers that look like no other; the action gives the list. */
export const list = answeredBy(({ ok, result, reason }) => (ok ? (result as unknown[]) : [null, false, reason]));

/** Nothing; the page may only be told that it failed. */
export const silent = answeredBy(undefined);
