import { t } from '#/core/i18n';
import { type PageParams, storage } from '#/core/session';
import { Refusal } from './action';
import type { PageView } from './PageView';

/** Opens a page of the client by its name; the web page hears when this client does not have it. */
export const openPage = (view: PageView, name: string, params: PageParams = {}): void => {
  storage.pushNext(view.navigation, name, params);
  if (!Object.hasOwn(storage.screens, name)) throw new Refusal(t('客户端版本过低，无法打开！'));
};

/** Opens a page that hands back what the user chose there. */
export const askPage = <Answer = unknown>(
  view: PageView,
  name: string,
  params: (answer: (value: Answer) => void) => PageParams,
): Promise<Answer> => new Promise((resolve) => openPage(view, name, params(resolve)));
