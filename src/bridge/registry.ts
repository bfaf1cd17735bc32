import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { Unavailable } from '#/platform/unavailable';
import { type Action, callbackOf, type PageData, type Plugin } from './action';
import { dataFromPage } from './fromPage';
import type { PageView } from './PageView';
import { plugins } from './plugins';
import { Refusal } from './refusal';

/** Whoever embeds the client can take over actions by installing this. */
const hooks = globalThis as {
  onCustomApiMessage?: (action: string, data: PageData, view: PageView) => unknown;
};

const all: Plugin = Object.assign(Object.create(null), ...[...plugins].reverse());

/** The methods that a page finds on its bridge object, with the names of their arguments. */
export const pageMethods = (): [name: string, params: string[] | null][] =>
  Object.entries(all).map(([name, { params }]) => [name, params ?? null]);

/** What the engine says about data of a wrong kind helps nobody; the log has it. */
const isEngineError = (error: unknown) => error instanceof TypeError || error instanceof RangeError;

const messageOf = (error: unknown): string => {
  // Some are to have no words.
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
    if (!(error instanceof Refusal || error instanceof Unavailable)) logError(`web page, ${name}`, error);
    const result = error instanceof Refusal ? error.result : undefined;
    const reason = messageOf(error);
    // A page also hears why something without an answer could not be done.
    answer(...(form ? form({ ok: false, result, reason, error }, data) : [false, reason]));
  }
};

/** Carries out what a page asks for; false when nobody knows the action. Its data stays out of the log. */
export const onApiMessage = (name: string, data: PageData, view: PageView): boolean => {
  if (hooks.onCustomApiMessage?.(name, data, view)) return true;
  const action = all[name];
  if (action) void view.during(perform(name, action, data, view));
  return Boolean(action);
};
