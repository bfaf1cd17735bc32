import { t } from '#/core/i18n';
import { type Id, isLocalId, localKey, sameId } from '#/core/ids';
import { isUnanswered, RequestError, serverMessage } from '#/transport/RequestError';
import { idIn } from '#/transport/receipt';
import type { FormTask } from './items/formTask';
import { isOnItsWay, isSent } from './states';
import { isRefused } from './todoStates';

// How forms go out. One that its user wants sent goes by itself until it is decided: wherever he stands, after a restart,
// and after what he has written about the same record before. What he has written in the offline mode of a single project
// needs his word first, and what was refused waits for him.

export const goesOut = (form: Pick<FormTask, 'taskItemState' | 'sendsItself'>): boolean =>
  Boolean(form.sendsItself) && !isSent(form) && !isRefused(form);

/** The form that makes the record that another one is about, while that is known on this device only. */
const makerOf = ({ formId }: FormTask, forms: readonly FormTask[]): FormTask | undefined =>
  isLocalId(formId) ? forms.find(({ id }) => id === localKey(formId as Id)) : undefined;

/** Another form has to go first. */
class NotYet extends Error {}

/** A server that has broken down, or a proxy before it, has no words about the form. */
const hasBrokenDown = (error: unknown): boolean =>
  error instanceof RequestError
    ? (error.response?.status ?? 0) >= 500 && !serverMessage(error, '')
    : error instanceof Error && hasBrokenDown(error.cause);

/** Nobody has decided about the form: it can go once more as it is. Else only its user can help. */
export const isUndecided = (error: unknown): boolean =>
  error instanceof NotYet || isUnanswered(error) || hasBrokenDown(error);

const failedBefore = () => t('已经存在同步失败单据，请处理后重试');

const waitFor = (ahead: FormTask): never => {
  const reason = ahead.errorMsg || t('已经存在为同步单据，不支持重复操作，请处理后重试');
  throw new NotYet(isRefused(ahead) ? failedBefore() : reason);
};

/** By which id the server knows the record of a form, as far as it has been made. */
const recordOf = (form: FormTask, forms: readonly FormTask[]): Id | undefined => {
  const maker = makerOf(form, forms);
  return (maker && isSent(maker) && idIn(maker.retData)) || form.formId;
};

/** What has to go before a form: the one that makes its record, and what was written about that before. */
export const aheadOf = (form: FormTask, forms: readonly FormTask[]): FormTask[] => {
  const maker = makerOf(form, forms);
  const place = forms.findIndex(({ id }) => id === form.id);
  const isAbout = (one: FormTask) =>
    one.dataType === form.dataType && sameId(recordOf(one, forms), recordOf(form, forms));
  const before = forms.slice(0, place).filter((one) => !isSent(one) && !isRefused(one) && isAbout(one));
  return maker && !isSent(maker) ? [maker, ...before] : before;
};

/** Goes by itself, but is not on its way. What follows a form that needs its user's word waits for that, too. */
export const isLeft = (form: FormTask, forms: readonly FormTask[]): boolean =>
  goesOut(form) && !isOnItsWay(form) && aheadOf(form, forms).every(goesOut);

/** Readies a form to go: what it says of a record that was made here gets the server's name. Fails while others go first. */
export const takeTurn = (form: FormTask, forms: readonly FormTask[]): void => {
  const { formId, url, body } = form;
  const [ahead] = aheadOf(form, forms);
  if (ahead) waitFor(ahead);
  if (!isLocalId(formId)) return;
  if (!makerOf(form, forms)) throw new Error(t('单据已删除'));
  const id = recordOf(form, forms);
  if (isLocalId(id)) throw new Error(failedBefore());
  const text = JSON.stringify(body)?.replaceAll(JSON.stringify(formId), JSON.stringify(id));
  Object.assign(form, { formId: id, url: url.replace(`/${formId}/`, `/${id}/`), body: text && JSON.parse(text) });
};
