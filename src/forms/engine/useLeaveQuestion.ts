import { useEffect } from 'react';
import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { openForms } from '#/core/openForms';
import { color } from '#/core/tokens';
import { onBack } from '#/platform/shell';
import { useLatest } from '#/platform/useLatest';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import type { Form } from './Form';

interface StackAction {
  type: string;
}

/** The part of the page's navigation that a form uses. */
export interface FormNavigation {
  addListener(
    event: 'beforeRemove',
    listener: (event: { data: { action: StackAction }; preventDefault(): void }) => void,
  ): () => void;
  addListener(event: 'focus', listener: () => void): () => void;
  isFocused(): boolean;
  goBack(): void;
  // biome-ignore lint/suspicious/noExplicitAny: the navigator's own actions, which are passed back unchanged
  dispatch(action: any): void;
}

interface LeaveQuestion {
  title: string;
  text?: string;
  leave: string;
  stay?: string;
}

/** Questions to ask when the user leaves a changed form. */
export const leaveQuestions = {
  creating: (): LeaveQuestion => ({ title: t('是否放弃新建？'), leave: t('放弃新建') }),
  editing: (): LeaveQuestion => ({ title: t('是否放弃已编辑的数据？'), leave: t('放弃编辑') }),
  patrol: (): LeaveQuestion => ({ title: t('是否放弃新建单据？'), leave: t('放弃新建') }),
  unsaved: (): LeaveQuestion => ({
    title: t('是否确认退出当前页面？'),
    text: t('您还未保存当前数据！'),
    stay: t('取消'),
    leave: t('不保存'),
  }),
  leaving: (): LeaveQuestion => ({ ...leaveQuestions.unsaved(), leave: t('退出') }),
};

/** Alternatives to discarding the changes. */
export interface OtherWays {
  /** Returns to an earlier step of the form instead of leaving the page. */
  back?: () => void;
  /** Saves the changes and stays on the page. Offered together with discarding them. */
  save?: () => void;
}

/** Actions by which the user leaves a page. Others, such as the end of the session, are never blocked. */
const ownWays = ['GO_BACK', 'POP', 'POP_TO', 'POP_TO_TOP'];

/** Asks before a changed form closes, whichever way the user goes back. */
export function useLeaveQuestion(
  form: Pick<Form, 'isChanged' | 'isSending' | 'markFinished'>,
  navigation: FormNavigation,
  question = leaveQuestions.creating,
  ways: () => OtherWays = () => ({}),
): void {
  const latest = useLatest({ question, ways });
  useEffect(() => {
    const ask = (go: () => void) => {
      // A submit that is running can't be cancelled, and the page closes when it succeeds.
      if (form.isSending()) return;
      Keyboard.dismiss();
      const { title, text, leave, stay = t('再想想') } = latest.current.question();
      const { save } = latest.current.ways();
      const { style_cancel, style_delete } = ActionModal.buttonStyles();
      const giveUp = () => {
        form.markFinished();
        go();
      };
      ActionModal.alert(title, text, [
        { text: stay, style: [style_cancel, { color: color.textSecond }] },
        { text: leave, style: style_delete, onPress: giveUp },
        ...(save ? [{ text: t('保存'), onPress: save }] : []),
      ]);
    };
    openForms.add(form);
    const ends = [
      () => openForms.delete(form),
      navigation.addListener('beforeRemove', (event) => {
        const { action } = event.data;
        if (!ownWays.includes(action.type)) return;
        const { back } = latest.current.ways();
        if (!back && !form.isChanged()) return;
        event.preventDefault();
        if (back) back();
        else ask(() => navigation.dispatch(action));
      }),
      // The back keys of phones and browsers arrive here before the navigation handles them.
      onBack(() => {
        const { back } = latest.current.ways();
        if (!navigation.isFocused() || (!back && !form.isChanged())) return false;
        if (back) back();
        else ask(() => navigation.goBack());
        return true;
      }),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [form, navigation]);
}
