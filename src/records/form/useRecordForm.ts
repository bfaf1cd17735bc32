import { useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import {
  type Field,
  type Form,
  type FormNavigation,
  type FormSettings,
  leaveQuestions,
  type OtherWays,
  useForm,
  useKeptForm,
  useLeaveQuestion,
  useNextRow,
  type Values,
} from '#/forms/engine';
import { formPages, type ReopenedForm } from '#/offline/projectQueues/formPages';
import { unansweredWarning } from '#/offline/waitingForms/unansweredNote';
import { presentPlace, presentUser } from '#/services/tenant/place';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { partMayHaveArrived } from '#/transport/tries';
import { Toast } from '#/widgets/overlay/Toast';
import { reloadAfterLostReply } from '../reloadAfterLostReply';
import { mergeIntoLatest } from './mergeIntoLatest';
import { offerInterruptedForm } from './offerInterruptedForm';

export interface RecordFormParams {
  /** The form is restored with what was entered, so the page must not fill in defaults. */
  isRecover?: boolean;
  /** The key of the interrupted form. */
  keptForm?: string;
  /** The form from the queue. */
  reopened?: ReopenedForm;
}

/** What remains of a closed form. */
export interface FormRest extends Pick<RecordFormParams, 'keptForm' | 'reopened'> {
  /** The values of the form when it closed. */
  values?: Values;
}

export interface RecordFormOptions {
  navigation: Navigator & FormNavigation;
  /** The route of the page. */
  page: { key: string; name: string };
  /** The parameters of the page. They are stored with the form. */
  params?: RecordFormParams;
  /** The record to which the form belongs. It is stored with a queued form. */
  about?: unknown;
  makeFields: (form: Form) => Field[];
  /**
   * Creates the fields for the current record. If this is set, changes that others have made since the form was opened
   * are kept, and the user is asked about conflicts.
   */
  latest?: () => Promise<RecordFormOptions['makeFields'] | undefined>;
  /**
   * Sends the record under the form's `submitKey`, so that a retry doesn't create a second one. Returns false if it
   * failed and the user was told why. Otherwise returns true, or a function to call instead of closing the page.
   */
  send: (values: Values, form: Form) => Promise<boolean | (() => void)>;
  /** Updates what the device keeps for the next form. Called once the record is sent, if its project is still open. */
  remember?: (values: Values, form: Form) => void;
  /** The error message if the server gives no reason. */
  failed?: () => string;
  /** Called with the error if nothing was sent, also if the current record couldn't be loaded. */
  onFailed?: (error: unknown, form: Form) => void;
  /** The question before a changed form is closed. */
  question?: keyof typeof leaveQuestions;
  refuse?: FormSettings['refuse'];
  /** Alternatives to discarding the changes. */
  ways?: (form: Form) => OtherWays;
  /** Called with the rest of the form when it has closed; see `ObsoleteForm`. */
  onClosed?: (rest: FormRest) => void;
}

/** Pages on which an interrupted form has been offered. */
const asked = new WeakSet<object>();

/** Restores a form from the queue. The queued version stays unchanged until the form is sent again. */
const restoreForm = (form: Form, { reopened, keptForm }: RecordFormParams): void => {
  if (!reopened) return;
  form.refusal = reopened.refusal;
  form.restore(reopened.values);
  // Later changes are stored separately, and `useKeptForm` restores them.
  if (!keptForm) form.submitKey = reopened.submitKey;
  form.markSaved();
};

/**
 * The form of a page, from the first input to the server's reply: stored on the device, restored after an interruption,
 * and submitted once its photos are uploaded. It asks before the user leaves, and a queued form can be opened again.
 * Show the fields when `isReady` is true.
 */
export function useRecordForm({ navigation, page, params = {}, makeFields, send, ...options }: RecordFormOptions) {
  // The page may already show the next record of a round, which has nothing to do with the queued form. If that record
  // was interrupted, it has a key of its own.
  const isQueuedForm = params.isRecover && [undefined, params.reopened?.submitKey].includes(params.keptForm);
  const { reopened, ...opened } = isQueuedForm ? params : { ...params, reopened: undefined };
  const { question = 'creating', refuse, about, ways, onClosed, onFailed, latest, remember } = options;
  const { failed = () => t('提交失败') } = options;
  /** The project in which the form was opened. The record is sent only there, even if the user switches projects. */
  const [place] = useState(presentPlace);
  /** Creates the fields as they were opened. The page may have loaded its record again since. */
  const [makeOpenedFields] = useState(() => makeFields);
  /** The values of the form at each try to send it, until one succeeds. */
  const tried = useRef<Values[]>([]);
  /** The values to send. Undefined if the user decides to keep the changes of others. */
  const presentValues = async (values: Values, form: Form): Promise<Values | undefined> => {
    if (!latest) return values;
    Toast.loading(t('加载中...'), 0);
    const fieldsNow = await latest();
    place.check();
    const present = fieldsNow ? await mergeIntoLatest(form, makeOpenedFields, fieldsNow, tried.current) : values;
    Toast.hide();
    return present;
  };
  const isHere = () => place.isPresent() && navigation.getState()?.routes.some(({ key }) => key === page.key);
  const form = useForm(makeFields, {
    refuse,
    doSubmit: async ({ values }) => {
      let taken: Awaited<ReturnType<typeof send>>;
      const user = presentUser();
      const forget = formPages.add(form.submitKey, () => ({
        name: page.name,
        params: opened,
        values: form.toRecord(),
        about,
      }));
      try {
        const present = await presentValues(values, form);
        place.check();
        if (present !== undefined) tried.current.push(form.toRecord());
        taken = present !== undefined && (await send(present, form));
      } catch (error) {
        logError(`sending ${page.name}`, error);
        onFailed?.(error, form);
        Toast.hide();
        if (user.isPresent()) showFailure(reasonOf(error, failed()));
        return;
      } finally {
        forget();
      }
      if (!taken) return;
      tried.current = [];
      form.refusal = undefined;
      // The user may have left the page, the project or the device meanwhile.
      if (place.isPresent()) remember?.(values, form);
      if (taken !== true && isHere()) {
        form.takeNewKey();
        form.markSaved(true);
        return taken();
      }
      form.markFinished();
      storage.goBack(navigation, page.key);
    },
  });
  useState(() => restoreForm(form, { ...opened, reopened }));
  const leaveQuestion = () => ({
    ...leaveQuestions[reopened ? 'editing' : question](),
    // A user who discards the form and fills in a new one may create a second record. A queued form is not discarded.
    ...(!reopened && partMayHaveArrived(form.submitKey) && { text: unansweredWarning() }),
  });
  // The pages below show what the server has stored. The form itself stays until then, so that it can be sent again.
  useEffect(
    () => () => {
      if (partMayHaveArrived(form.submitKey)) reloadAfterLostReply();
    },
    [form],
  );
  useLeaveQuestion(form, navigation, leaveQuestion, () => ways?.(form) ?? {});
  useNextRow(form, navigation, params.isRecover);
  useEffect(() => () => onClosed?.({ keptForm: form.submitKey, values: form.toRecord() }), [form, onClosed]);
  useEffect(() => {
    if (params.isRecover || asked.has(navigation)) return;
    asked.add(navigation);
    offerInterruptedForm(navigation, 'replaceNext').catch((error) => logError('the unfinished form', error));
  }, [navigation, params.isRecover]);
  const isReady = useKeptForm(form, { name: page.name, params: { ...params }, about });
  return { form, isReady };
}
