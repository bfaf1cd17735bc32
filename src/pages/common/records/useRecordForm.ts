import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { Toast } from '#/widgets/Toast';
import {
  type Field,
  type Form,
  type FormNavigation,
  type FormSettings,
  leaveQuestions,
  useForm,
  useKeptForm,
  useLeaveQuestion,
  type Values,
} from '../forms/engine';
import { useInterruptedForm } from './useInterruptedForm';
import { waitForUploads } from './waitForUploads';

export interface RecordFormOptions {
  navigation: Navigator & FormNavigation;
  /** The route of the page. */
  page: { key: string; name: string };
  /** With what the page was opened; kept with the form. */
  params?: { isRecover?: boolean };
  makeFields: (form: Form) => Field[];
  /**
   * Sends the record under the form's `idempotencyKey`, so that a second try makes no second one. Answers false when it
   * was not taken and the user knows why, else true, or what happens in place of closing the page.
   */
  send: (values: Values, form: Form) => Promise<boolean | (() => void)>;
  /** What is asked before a changed form is left. */
  question?: keyof typeof leaveQuestions;
  refuse?: FormSettings['refuse'];
}

/**
 * The form of a page, from the first key press to the server's answer: kept on the device and brought back after an
 * interruption, not left by accident, sent once when its photos are stored, and closed when it was taken. Show the
 * fields as soon as it is ready.
 */
export function useRecordForm({ navigation, page, params = {}, makeFields, send, ...options }: RecordFormOptions) {
  const { question = 'creating', refuse } = options;
  const form = useForm(makeFields, {
    refuse,
    doSubmit: async () => {
      await waitForUploads(form);
      let taken: Awaited<ReturnType<typeof send>>;
      try {
        taken = await send(form.loadData().values, form);
      } catch (error) {
        logError(`sending ${page.name}`, error);
        Toast.fail(t('提交失败'), 1);
        return;
      }
      if (!taken) return;
      if (taken !== true) {
        form.settle();
        return taken();
      }
      form.leave();
      storage.goBack(navigation, page.key);
    },
  });
  useLeaveQuestion(form, navigation, leaveQuestions[question]);
  const mayBegin = useInterruptedForm(navigation, params.isRecover);
  const isRestored = useKeptForm(form, { name: page.name, params: { ...params } });
  return { form, isReady: mayBegin && isRestored };
}
