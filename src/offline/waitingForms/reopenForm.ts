import { t } from '#/core/i18n';
import { namedPage } from '#/core/pages';
import { storage } from '#/core/session';
import { Toast } from '#/widgets/overlay/Toast';
import { type FormTask, isRefused, isWaitingOrRunning } from '../projectQueues';
import type { ReopenedForm } from '../projectQueues/formPages';

/**
 * Opens a form with its input, and with the server's reason if it was refused. The form stays in the queue until it is
 * sent again.
 */
export const reopenForm = (form: FormTask): void => {
  const { id, page, errorMsg } = form;
  if (!page) return;
  if (isWaitingOrRunning(form)) {
    Toast.info(t('单据正在同步，请稍候'));
    return;
  }
  const { name, params, values, about } = page;
  const reopened: ReopenedForm = { submitKey: id, values, about, refusal: isRefused(form) ? errorMsg : undefined };
  storage.pushNext(null, namedPage(name), { ...params, isRecover: true, keptForm: undefined, reopened });
};
