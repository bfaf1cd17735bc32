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

/** Goes by itself, but is not on its way. What is about a record that was refused goes after its user has corrected that. */
export const isLeft = (form: FormTask, forms: readonly FormTask[]): boolean => {
  const maker = makerOf(form, forms);
  return goesOut(form) && !isOnItsWay(form) && !(maker && isRefused(maker));
};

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

/** A record that was made here is named by the form that makes it, which the server has to have first. */
const nameRecord = (form: FormTask, forms: readonly FormTask[]): void => {
  const { formId, url, body } = form;
  if (!formId || !isLocalId(formId)) return;
  const maker = makerOf(form, forms);
  if (!maker) throw new Error(t('单据已删除'));
  if (!isSent(maker)) waitFor(maker);
  const id = idIn(maker.retData);
  if (!id) throw new Error(failedBefore());
  const text = JSON.stringify(body)?.replaceAll(JSON.stringify(formId), JSON.stringify(id));
  Object.assign(form, { formId: id, url: url.replace(`/${formId}/`, `/${id}/`), body: text && JSON.parse(text) });
};

/** Readies a form to go after those before it. Fails as undecided while one of them has still to go. */
export const takeTurn = (form: FormTask, forms: readonly FormTask[]): void => {
  nameRecord(form, forms);
  const place = forms.findIndex(({ id }) => id === form.id);
  const isAbout = (one: FormTask) => sameId(one.formId, form.formId) && one.dataType === form.dataType;
  const ahead = forms.slice(0, place).find((one) => isAbout(one) && goesOut(one));
  if (ahead) waitFor(ahead);
};
