import { t } from '#/core/i18n';
import { namedPage } from '#/core/pages';
import { type PageParams, storage } from '#/core/session';
import { paramsFromPage } from './fromPage';
import type { PageView } from './PageView';
import { Refusal, Unanswered } from './refusal';

/** Returns false if an earlier tap is already opening the page. */
export const openOnce = (view: PageView, name: string, given: PageParams = {}, replaces = false): boolean => {
  const isKnown = Object.hasOwn(storage.screens, name);
  const params = paramsFromPage(name, given);
  if (isKnown && view.isRepeatedTap(`${name} ${JSON.stringify(params)}`)) return false;
  if (replaces) storage.replaceNext(view.navigation, namedPage(name), params);
  else storage.pushNext(view.navigation, namedPage(name), params);
  if (!isKnown) throw new Refusal(t('客户端版本过低，无法打开！'));
  return true;
};

/** Opens a page of the client by name. Throws a `Refusal` for the web page if this client does not have it. */
export const openPage = (...wish: Parameters<typeof openOnce>): void => void openOnce(...wish);

/**
 * Waits for what the user chooses on pages of the client. Rejects if the user leaves them. If `show` returns false, an
 * earlier tap has already opened them, and only that request gets an answer.
 */
export const waitForChoice = <Answer>(
  view: PageView,
  show: (answer: (value: Answer) => void) => boolean,
): Promise<Answer> =>
  new Promise((resolve, reject) => {
    const end = view.awaitReturn(() => reject(new Refusal(t('已取消'), null)));
    try {
      const isShown = show((value) => {
        end();
        resolve(value);
      });
      if (!isShown) {
        end();
        reject(new Unanswered());
      }
    } catch (error) {
      end();
      reject(error);
    }
  });

/** Opens a page that returns what the user has chosen there. */
export const askPage = <Answer = unknown>(
  view: PageView,
  name: string,
  params: (answer: (value: Answer) => void) => PageParams,
): Promise<Answer> => waitForChoice(view, (answer) => openOnce(view, name, params(answer)));
