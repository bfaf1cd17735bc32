import { BILL_TYPE_ITEM_DELETE } from '#/core/constants';
import { t } from '#/core/i18n';
import { stateTag } from '#/core/tokens';
import { ActionModal } from '#/widgets/dialogs/ActionModal';

/** Something that can be done with a record: a button of its card, or of the bar at the foot of its page. */
export interface RecordAction {
  text: string;
  onPress: () => void;
  /** `main` is the next step, `second` another way to end it; `return` sends work back, `danger` loses something. */
  tone?: 'main' | 'second' | 'return' | 'danger';
  /** Asked before an action that cannot be taken back. Its answer is green where that finds something good. */
  question?: { title: string; text: string; confirm: string; cancel?: string; isGood?: boolean };
}

const naming = (record: string | undefined, text: string) => (record ? `“${record}”\n${text}` : text);

/** The deletion of a record, which the question names where it is known. `note` is what else its user has to know. */
export const removal = (onPress: () => void, record?: string, note = ''): RecordAction => ({
  text: t(BILL_TYPE_ITEM_DELETE),
  tone: 'danger',
  question: {
    title: t('是否确认删除？'),
    text: naming(record, [t('删除当前数据后，数据不可恢复哦！'), note].filter(Boolean).join('\n')),
    confirm: t('删除'),
  },
  onPress,
});

/** Does what was pressed, once the user has answered its question. */
export const runAction = ({ onPress, question }: RecordAction): void => {
  if (!question) {
    onPress();
    return;
  }
  const { title, text, confirm, cancel, isGood } = question;
  const style = isGood ? [ActionModal.buttonStyles().style_confirm, { color: stateTag.done.text }] : undefined;
  ActionModal.alertConfirm(title, text, cancel ? { text: cancel } : undefined, { text: confirm, style, onPress });
};

/** What a user may do with a record; nothing where they may not. */
export type Offer<Item> = (record: Item) => RecordAction | false | undefined;

/** The offers of each state, the most important one last. States that are not named have those of `other`. */
export type ActionTable<Item> = { [state: string]: readonly Offer<Item>[] | undefined };

export const actionsIn = <Item>(table: ActionTable<Item>, state: string, record: Item): RecordAction[] =>
  (table[state] ?? table.other ?? []).map((offer) => offer(record)).filter((action) => !!action);
