import { t } from '#/core/i18n';
import { type Id, isLocalId, localKey, sameId } from '#/core/ids';
import { isUndecided } from '#/transport/RequestError';
import { idIn } from '#/transport/receipt';
import type { FormTask } from './items/formTask';
import { isSent, isWaitingOrRunning } from './states';
import { isRefused } from './todoStates';

// How forms are sent. If the user wants a form sent, the client sends it automatically until the server accepts or
// refuses it: from any project, after a restart, and after earlier forms about the same record. Forms written in the
// offline mode of a single project wait until the user starts them. Refused forms wait for the user, too.

export const isSentAutomatically = (form: Pick<FormTask, 'taskItemState' | 'sendsItself'>): boolean =>
  Boolean(form.sendsItself) && !isSent(form) && !isRefused(form);

/** The form that creates the record of another form, if the record was created on this device. */
const creatingForm = ({ formId }: FormTask, forms: readonly FormTask[]): FormTask | undefined =>
  isLocalId(formId) ? forms.find(({ id }) => id === localKey(formId as Id)) : undefined;

/** Another form has to be sent first. */
class NotYet extends Error {}

/**
 * Whether the server has neither accepted nor refused the form, so that it can be sent again unchanged. Otherwise only
 * the user can correct it.
 */
export const canBeSentAgain = (error: unknown): boolean => error instanceof NotYet || isUndecided(error);

const failedBefore = () => t('已经存在同步失败单据，请处理后重试');

const waitFor = (ahead: FormTask): never => {
  const reason = ahead.errorMsg || t('已经存在为同步单据，不支持重复操作，请处理后重试');
  throw new NotYet(isRefused(ahead) ? failedBefore() : reason);
};

/** The server's id of a form's record, or the local id if the server does not have the record yet. */
const recordOf = (form: FormTask, forms: readonly FormTask[]): Id | undefined => {
  const maker = creatingForm(form, forms);
  return (maker && isSent(maker) && idIn(maker.retData)) || form.formId;
};

/** The forms that have to be sent first: the one that creates the record, and earlier ones about the same record. */
export const formsBefore = (form: FormTask, forms: readonly FormTask[]): FormTask[] => {
  const maker = creatingForm(form, forms);
  const place = forms.findIndex(({ id }) => id === form.id);
  const isAbout = (one: FormTask) =>
    one.dataType === form.dataType && sameId(recordOf(one, forms), recordOf(form, forms));
  const before = forms.slice(0, place).filter((one) => !isSent(one) && !isRefused(one) && isAbout(one));
  return maker && !isSent(maker) ? [maker, ...before] : before;
};

/**
 * Fails if the record that has the name of a new one is still to be deleted or renamed by this device. The new record
 * then waits for that, also if the server has refused it, because the user may try again. If the new record were taken
 * for the other one, it would be deleted or renamed with it.
 */
export const checkNamesake = (id: Id | undefined, made: FormTask, forms: readonly FormTask[]): void => {
  const freesName = ({ method, url }: FormTask) => method.toUpperCase() === 'DELETE' || url === made.url;
  const isAbout = (one: FormTask) => one.dataType === made.dataType && sameId(recordOf(one, forms), id);
  const ahead = forms.find((one) => !isSent(one) && isAbout(one) && freesName(one));
  if (ahead) waitFor(ahead);
};

/**
 * Whether a form is sent automatically, but is not started yet. Forms behind one that the user has to start wait for
 * that, too.
 */
export const waitsToBeSent = (form: FormTask, forms: readonly FormTask[]): boolean =>
  isSentAutomatically(form) && !isWaitingOrRunning(form) && formsBefore(form, forms).every(isSentAutomatically);

/**
 * Prepares a form for sending: replaces the local id of its record by the server's. Fails if other forms must be sent
 * first. `created` contains the records of this device that the server has, also those whose forms were cleared.
 */
export const prepareToSend = (
  form: FormTask,
  forms: readonly FormTask[],
  created: readonly { key: string; id: Id }[],
): void => {
  const { formId, url, body } = form;
  const [ahead] = formsBefore(form, forms);
  if (ahead) waitFor(ahead);
  if (!isLocalId(formId)) return;
  const id = created.find(({ key }) => key === localKey(formId as Id))?.id;
  if (id === undefined) throw new Error(creatingForm(form, forms) ? failedBefore() : t('单据已删除'));
  const text = JSON.stringify(body)?.replaceAll(JSON.stringify(formId), JSON.stringify(id));
  Object.assign(form, { formId: id, url: url.replace(`/${formId}/`, `/${id}/`), body: text && JSON.parse(text) });
};
