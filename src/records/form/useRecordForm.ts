import { useEffect, useState } from 'react';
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
import { presentPlace } from '#/services/tenant/place';
import { reasonOf, tellFailure } from '#/transport/tellFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { offerInterruptedForm } from './offerInterruptedForm';
import { overLatest } from './overLatest';

export interface RecordFormParams {
  /** The form comes back with what was entered: no defaults but its own, please. */
  isRecover?: boolean;
  /** Names the one that was interrupted. */
  keptForm?: string;
  /** One that waited in the queue. */
  reopened?: ReopenedForm;
}

/** What is left of a form. */
export interface FormRest extends Pick<RecordFormParams, 'keptForm' | 'reopened'> {
  /** What an open one held when it closed. */
  values?: Values;
}

export interface RecordFormOptions {
  navigation: Navigator & FormNavigation;
  /** The route of the page. */
  page: { key: string; name: string };
  /** With what the page was opened; kept with the form. */
  params?: RecordFormParams;
  /** The record that the form answers; a form that waits for a network takes it along. */
  about?: unknown;
  makeFields: (form: Form) => Field[];
  /**
   * Makes the fields over the record as it is by now. With it, what others have changed since the form was opened stays,
   * and the user is asked about what both have changed.
   */
  latest?: () => Promise<RecordFormOptions['makeFields'] | undefined>;
  /**
   * Sends the record under the form's `submitKey`, so that a second try makes no second one. Answers false when it
   * was not taken and the user knows why, else true, or what happens in place of closing the page.
   */
  send: (values: Values, form: Form) => Promise<boolean | (() => void)>;
  /** Said where the server does not say why it took nothing. */
  failed?: () => string;
  /** Hears why nothing was sent, also where the record as it is by now could not be had. */
  onFailed?: (error: unknown, form: Form) => void;
  /** What is asked before a changed form is left. */
  question?: keyof typeof leaveQuestions;
  refuse?: FormSettings['refuse'];
  /** What else there is when the user is about to leave. */
  ways?: (form: Form) => OtherWays;
  /** Gets what is left of the form once it has closed; see `PassedRecord`. */
  onClosed?: (rest: FormRest) => void;
}

/** Pages on which an interrupted form has been offered. */
const asked = new WeakSet<object>();

/** Fills the form with what waits in the queue, which stays as it is until the form is sent again. */
const bringBack = (form: Form, { reopened, keptForm }: RecordFormParams): void => {
  if (!reopened) return;
  form.refusal = reopened.refusal;
  form.restore(reopened.values);
  // What was changed since is kept apart, and comes back by itself.
  if (!keptForm) form.submitKey = reopened.submitKey;
  form.settle();
};

/**
 * The form of a page, from the first key press to the server's answer: kept on the device and brought back after an
 * interruption, not left by accident, sent once when its photos are stored, and closed when it was taken. One that has to
 * wait for a network opens again from the queue. Show the fields as soon as it is ready.
 */
export function useRecordForm({ navigation, page, params = {}, makeFields, send, ...options }: RecordFormOptions) {
  // The next record of a round begins on the same page.
  const { reopened, ...opened } = params.isRecover ? params : { ...params, reopened: undefined };
  const { question = 'creating', refuse, about, ways, onClosed, onFailed, latest } = options;
  const { failed = () => t('提交失败') } = options;
  /** Nothing if the user would rather leave what others have written. */
  const presentValues = async (values: Values, form: Form): Promise<Values | undefined> => {
    if (!latest) return values;
    Toast.loading(t('加载中...'), 0);
    const fieldsNow = await latest();
    const present = fieldsNow ? await overLatest(form, makeFields, fieldsNow) : values;
    Toast.hide();
    return present;
  };
  /** Where the form was opened. Its record belongs there, wherever its user is led while he waits. */
  const [place] = useState(presentPlace);
  const form = useForm(makeFields, {
    refuse,
    doSubmit: async ({ values }) => {
      let taken: Awaited<ReturnType<typeof send>>;
      const forget = formPages.add(form.submitKey, () => ({
        name: page.name,
        params: opened,
        values: form.toRecord(),
        about,
      }));
      try {
        const present = await presentValues(values, form);
        place.check();
        taken = present !== undefined && (await send(present, form));
      } catch (error) {
        logError(`sending ${page.name}`, error);
        onFailed?.(error, form);
        Toast.hide();
        tellFailure(reasonOf(error, failed()));
        return;
      } finally {
        forget();
      }
      if (!taken) return;
      form.refusal = undefined;
      if (taken !== true) {
        form.takeNewKey();
        form.settle(true);
        return taken();
      }
      form.leave();
      storage.goBack(navigation, page.key);
    },
  });
  useState(() => bringBack(form, { ...opened, reopened }));
  useLeaveQuestion(form, navigation, leaveQuestions[reopened ? 'editing' : question], () => ways?.(form) ?? {});
  useNextRow(form, navigation, params.isRecover);
  useEffect(() => () => onClosed?.({ keptForm: form.submitKey, values: form.toRecord() }), [form, onClosed]);
  useEffect(() => {
    if (params.isRecover || asked.has(navigation)) return;
    asked.add(navigation);
    offerInterruptedForm(navigation, 'replaceNext').catch((error) => logError('the unfinished form', error));
  }, [navigation, params.isRecover]);
  const isReady = useKeptForm(form, { name: page.name, params: { ...params } });
  return { form, isReady };
}
