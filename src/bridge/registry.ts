import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { Unavailable } from '#/platform/unavailable';
import { type Action, callbackOf, type PageData, type Plugin } from './action';
import { dataFromPage } from './fromPage';
import type { PageView } from './PageView';
import { plugins } from './plugins';
import { Refusal, Unanswered } from './refusal';

/** A program that embeds the client can install this hook to take over actions. */
const hooks = globalThis as {
  onCustomApiMessage?: (action: string, data: PageData, view: PageView) => unknown;
};

const all: Plugin = Object.assign(Object.create(null), ...[...plugins].reverse());

/** The methods of a page's bridge object, with the names of their arguments. */
export const pageMethods = (): [name: string, params: string[] | null][] =>
  Object.entries(all).map(([name, { params }]) => [name, params ?? null]);

/** Messages of the JavaScript engine, caused by data of a wrong type, do not help the user. They are only logged. */
const isEngineError = (error: unknown) => error instanceof TypeError || error instanceof RangeError;

const messageOf = (error: unknown): string => {
  // A `Refusal` may have an empty message on purpose.
  if (error instanceof Refusal) return error.message;
  return (
    (isEngineError(error) && t('参数错误')) ||
    (error instanceof Error && error.message) ||
    (typeof error === 'string' && error) ||
    t('未知错误')
  );
};

const perform = async (name: string, action: Action, data: PageData, view: PageView): Promise<void> => {
  const { run, form, isHandedOn } = action;
  const answer = (...args: unknown[]) => view.call(callbackOf(data), ...args);
  try {
    const result = await run(isHandedOn ? data : dataFromPage(data), view);
    if (form) answer(...form({ ok: true, result, reason: '' }, data));
  } catch (error) {
    if (error instanceof Unanswered) return;
    if (!(error instanceof Refusal || error instanceof Unavailable)) logError(`web page, ${name}`, error);
    const result = error instanceof Refusal ? error.result : undefined;
    const reason = messageOf(error);
    // After a failure, the page gets the reason even if the action has no answer.
    answer(...(form ? form({ ok: false, result, reason, error }, data) : [false, reason]));
  }
};

/** Runs the action that a page requests. Returns false if it is unknown. The data of the page is not logged. */
export const onApiMessage = (name: string, data: PageData, view: PageView): boolean => {
  if (hooks.onCustomApiMessage?.(name, data, view)) return true;
  const action = all[name];
  if (action) void view.countAsWaiting(perform(name, action, data, view));
  return Boolean(action);
};
