import { t } from '#/core/i18n';
import { namedPage } from '#/core/pages';
import { type PageParams, storage } from '#/core/session';
import { Refusal } from './action';
import { paramsFromPage } from './fromPage';
import type { PageView } from './PageView';

const lastOpened = new WeakMap<PageView, { page: string; time: number }>();

/** A second press, before the page that the first one opens is there, means the same page. */
const isRepeated = (view: PageView, page: string, name: string): boolean => {
  const last = lastOpened.get(view);
  const time = Date.now();
  const age = last?.page === page ? time - last.time : Number.POSITIVE_INFINITY;
  // Whoever has left that page already wants it again.
  if (age < 300 || (age < 1000 && storage.currentRouteName === name)) return true;
  lastOpened.set(view, { page, time });
  return false;
};

/** Opens a page of the client by its name; the web page hears when this client does not have it. */
export const openPage = (view: PageView, name: string, given: PageParams = {}, replaces = false): void => {
  const isKnown = Object.hasOwn(storage.screens, name);
  const params = paramsFromPage(name, given);
  if (isKnown && isRepeated(view, `${name} ${JSON.stringify(params)}`, name)) return;
  if (replaces) storage.replaceNext(view.navigation, namedPage(name), params);
  else storage.pushNext(view.navigation, namedPage(name), params);
  if (!isKnown) throw new Refusal(t('客户端版本过低，无法打开！'));
};

/** Waits for what the user chooses on pages of the client. Whoever leaves them has chosen nothing. */
export const ask = <Answer>(view: PageView, open: (answer: (value: Answer) => void) => void): Promise<Answer> =>
  new Promise((resolve, reject) => {
    const end = view.awaitReturn(() => reject(new Refusal(t('已取消'), null)));
    try {
      open((value) => {
        end();
        resolve(value);
      });
    } catch (error) {
      end();
      reject(error);
    }
  });

/** Opens a page that hands back what the user chose there. */
export const askPage = <Answer = unknown>(
  view: PageView,
  name: string,
  params: (answer: (value: Answer) => void) => PageParams,
): Promise<Answer> => ask(view, (answer) => openPage(view, name, params(answer)));
