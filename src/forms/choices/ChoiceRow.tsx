import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { useFollowing } from '#/widgets/useFollowing';
import { type FieldViewProps, useOpening } from '../engine';
import { DetailLinkRow, type DetailLinkRowProps } from '../rows/DetailLinkRow';
import { type Choices, loadMissingChoices, useChoices } from './useChoices';
import { useEarlyPress } from './useEarlyPress';

type Look = Pick<
  DetailLinkRowProps,
  'topSeparator' | 'bottomSeparator' | 'ellipsizeMode' | 'numberOfLines' | 'detailStyle' | 'showStar' | 'placeholder'
>;

/** What every row with a choice takes from its form. */
export interface ChoiceRowProps<Item> extends FieldViewProps<Item>, Look {
  title?: string;
  dataList?: readonly Item[];
  /** The entry chosen at the start, where the form has no value; −1 for none. */
  selectIndex?: number;
  /** The value is one that the form remembers from an earlier record: it counts only while the list has it. */
  isRemembered?: boolean;
  /** Says in the row that a value is needed. */
  showRequired?: boolean;
  /** A row that is not editable only shows its value. */
  editable?: boolean;
  /** Of the sheet, such as `search`. */
  options?: { search?: boolean; [option: string]: unknown };
}

/** What distinguishes one row from another. */
export interface ChoiceUse<Item> {
  load?: () => Promise<readonly Item[]>;
  /** The list where the row's own view loads it. */
  choices?: Choices<Item>;
  /** What identifies an entry. */
  keyOf?: (item: Item) => Id | null | undefined;
  nameOf?: (item: Item) => string | null | undefined;
  /** In the list to choose from; by default as in the row. */
  listNameOf?: (item: Item) => string;
  /** Of the list to choose from; by default it names the row. */
  sheetTitle?: string;
  /** Fills an empty field by itself: with the first entry, or only when there is no other. */
  auto?: 'first' | 'single';
  /** Says that the data are missing; by default where the row has loaded the list itself. */
  showEmptyTip?: boolean;
  /** Where they are entered, if not on a computer. */
  emptyTip?: string;
  /** Opens something else than the sheet. */
  open?: (choices: Choices<Item>, chosen: Item | undefined, choose: (item: Item | undefined) => void) => void;
  /** Another row of the same field is the one that the form opens. */
  staysClosed?: boolean;
  /** There is nothing to show, but the form still needs the value; only a list that failed has to be seen. */
  hidden?: boolean;
  /** Told to the form of a hidden row whose list is empty: nothing is missing there. */
  none?: Item;
}

/** A longer list is searched rather than scrolled. */
const MANY = 20;

const keyIn = (item: unknown): Id | undefined => {
  const { id, code, userId, name } = Object(item);
  return id ?? code ?? userId ?? name;
};
const nameIn = (item: unknown): string | undefined => Object(item).name;

/** A row whose value is one entry of a list. What a record holds is shown and stays, whatever the list says. */
export function ChoiceRow<Item>(props: ChoiceRowProps<Item> & ChoiceUse<Item>) {
  const { title = '', dataList = [], selectIndex = -1, editable = true, options, auto } = props;
  const { keyOf = keyIn, nameOf = nameIn, open } = props;
  /** What the row is called within a sentence. */
  const label = title.trim().replace(/[:：]$/, '');
  const own = useChoices(dataList, props.choices ? undefined : props.load);
  const choices = props.choices ?? own;
  const { list, state } = choices;

  const keyText = (item: Item | null | undefined) => {
    const key = item ? keyOf(item) : undefined;
    return key === undefined || key === null ? '' : String(key);
  };
  const [shown, setShown] = useFollowing(props.value);
  const value = keyText(shown) ? shown : undefined;
  const [first] = useState(() => keyText(value));
  const found = value && list.find((item) => keyText(item) === keyText(value));
  const name = value && (nameOf(value) || (found && nameOf(found)));

  const choose = (item: Item | undefined, byItself = false) => {
    setShown(item);
    props.selectCallback?.(item, props.forceUpdate, byItself);
  };

  // A value that is only an id is completed, since its name is submitted too.
  const only = auto === 'first' || (auto === 'single' && list.length === 1) ? list[0] : undefined;
  const none = props.hidden && state === 'loaded' && !list.length && !shown ? props.none : undefined;
  const completed = value ? (name && !nameOf(value) ? found : undefined) : (dataList[selectIndex] ?? only ?? none);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the entry decides, not the functions of this drawing
  useEffect(() => {
    if (completed) choose(completed, true);
  }, [completed]);

  const isGone = props.isRemembered && state === 'loaded' && !!value && !found && keyText(value) === first;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list decides, not the functions of this drawing
  useEffect(() => {
    if (isGone) choose(undefined, true);
  }, [isGone]);

  const openSheet = () => {
    const chosen = list.findIndex((item) => value && keyText(item) === keyText(value));
    const listName = props.listNameOf ?? ((item: Item) => nameOf(item) ?? '');
    const sheetTitle = props.sheetTitle ?? t('选择{{title}}', { title: label });
    const sheet = { getItemText: listName, ...options, search: options?.search || list.length > MANY };
    SelectActionSheet.show(sheetTitle, [...list], chosen, (item) => choose(item), sheet);
  };
  const press = () => {
    Keyboard.dismiss();
    if (state === 'failed') loadMissingChoices();
    else if (state === 'loading') pressEarly();
    else if (open) open(choices, value ?? undefined, choose);
    else if (list.length) openSheet();
    else if (state === 'loaded') {
      pressEarly();
      loadMissingChoices();
    }
  };
  // The only entry has been taken by itself.
  const pressEarly = useEarlyPress(state, list.length > (only ? 1 : 0), press);
  useOpening(() => !props.staysClosed && press());

  if (props.hidden && state !== 'failed') return null;

  const isKnown = state === 'loaded' || state === 'given';
  const isEmpty = !list.length && isKnown && (props.showEmptyTip ?? state === 'loaded');
  const needed = list.length ? t('必填项') : t('请选择（必填）');
  return (
    <DetailLinkRow
      title={title}
      content={name}
      placeholder={props.placeholder || (props.showRequired ? needed : t('请选择'))}
      problem={
        state === 'failed'
          ? t('加载失败，点击重试')
          : isEmpty
            ? (props.emptyTip ?? t('您需要去PC端添加{{title}}数据', { title: label }))
            : undefined
      }
      busy={state === 'loading'}
      showStar={props.showStar}
      topSeparator={props.topSeparator}
      bottomSeparator={props.bottomSeparator ?? 'indent'}
      ellipsizeMode={props.ellipsizeMode}
      numberOfLines={props.numberOfLines}
      detailStyle={props.detailStyle}
      hideArrow={!editable}
      onPress={editable ? press : undefined}
    />
  );
}
