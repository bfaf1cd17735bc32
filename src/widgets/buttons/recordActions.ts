import { BILL_TYPE_ITEM_DELETE } from '#/core/constants';
import { t } from '#/core/i18n';
import { stateTag } from '#/core/tokens';
import { ActionModal } from '#/widgets/dialogs/ActionModal';

/** An action for a record: a button on its card, or in the bar at the bottom of its page. */
export interface RecordAction {
  text: string;
  onPress: () => void;
  /** `main`: the next step. `second`: another way to finish. `return`: sends work back. `danger`: deletes something. */
  tone?: 'main' | 'second' | 'return' | 'danger';
  /** Asked before an action that cannot be undone. `isGood` makes the confirm button green. */
  question?: { title: string; text: string; confirm: string; cancel?: string; isGood?: boolean };
}

const withRecordName = (record: string | undefined, text: string) => (record ? `“${record}”\n${text}` : text);

/** The action that deletes a record. The question contains the record's name, if given, and the additional `note`. */
export const deleteAction = (onPress: () => void, record?: string, note = ''): RecordAction => ({
  text: t(BILL_TYPE_ITEM_DELETE),
  tone: 'danger',
  question: {
    title: t('是否确认删除？'),
    text: withRecordName(record, [t('删除当前数据后，数据不可恢复哦！'), note].filter(Boolean).join('\n')),
    confirm: t('删除'),
  },
  onPress,
});

/** Runs an action, after the user has confirmed its question. */
export const runAction = ({ onPress, question }: RecordAction): void => {
  if (!question) {
    onPress();
    return;
  }
  const { title, text, confirm, cancel, isGood } = question;
  const style = isGood ? [ActionModal.buttonStyles().style_confirm, { color: stateTag.done.text }] : undefined;
  ActionModal.alertConfirm(title, text, cancel ? { text: cancel } : undefined, { text: confirm, style, onPress });
};

/** Returns an action, or nothing if the user may not do it. */
export type Offer<Item> = (record: Item) => RecordAction | false | undefined;

/** The actions for each state, with the most important one last. States without an entry use `other`. */
export type ActionTable<Item> = { [state: string]: readonly Offer<Item>[] | undefined };

export const actionsIn = <Item>(table: ActionTable<Item>, state: string, record: Item): RecordAction[] =>
  (table[state] ?? table.other ?? []).map((offer) => offer(record)).filter((action) => !!action);
