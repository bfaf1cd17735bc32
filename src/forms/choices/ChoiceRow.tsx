import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { useEditableValue } from '#/widgets/useEditableValue';
import { type FieldViewProps, useOpening } from '../engine';
import { DetailLinkRow, type DetailLinkRowProps } from '../rows/DetailLinkRow';
import { type Choices, loadMissingChoices, useChoices } from './useChoices';
import { usePressWhileLoading } from './usePressWhileLoading';

type Look = Pick<
  DetailLinkRowProps,
  'topSeparator' | 'bottomSeparator' | 'ellipsizeMode' | 'numberOfLines' | 'detailStyle' | 'showStar' | 'placeholder'
>;

/** Props that every choice row takes from its form. */
export interface ChoiceRowProps<Item> extends FieldViewProps<Item>, Look {
  title?: string;
  dataList?: readonly Item[];
  /** Index of the initial entry if the form has no value; −1 for none. */
  selectIndex?: number;
  /** The value was remembered from an earlier record. It is cleared if the list no longer contains it. */
  isRemembered?: boolean;
  /** Shows in the row that a value is required. */
  showRequired?: boolean;
  /** A row that is not editable only shows its value. */
  editable?: boolean;
  /** Options of the sheet, such as `search`. */
  options?: { search?: boolean; [option: string]: unknown };
}

/** Props that distinguish one kind of choice row from another. */
export interface ChoiceUse<Item> {
  load?: () => Promise<readonly Item[]>;
  /** The list, if the calling view loads it itself. */
  choices?: Choices<Item>;
  /** Returns the key of an entry. */
  keyOf?: (item: Item) => Id | null | undefined;
  nameOf?: (item: Item) => string | null | undefined;
  /** The name in the list to choose from. By default the same as in the row. */
  listNameOf?: (item: Item) => string;
  /** Title of the list to choose from. By default it contains the row's title. */
  sheetTitle?: string;
  /** Fills an empty field automatically: with the first entry, or with the only one. */
  auto?: 'first' | 'single';
  /** Whether to show that the list is empty. By default only if the row has loaded the list itself. */
  showEmptyTip?: boolean;
  /** Tells the user where to enter the missing data, except on a computer. */
  emptyTip?: string;
  /** Opens something other than the default sheet. */
  open?: (choices: Choices<Item>, chosen: Item | undefined, choose: (item: Item | undefined) => void) => void;
  /** Don't open this row automatically: the form opens another row of the same field. */
  staysClosed?: boolean;
  /** Hides the row but still sets its value. The row is shown only if its list failed to load. */
  hidden?: boolean;
  /** The value that a hidden row reports when its list is empty, so that the form doesn't treat it as missing. */
  none?: Item;
}

/** Lists longer than this get a search box. */
const MANY = 20;

const keyIn = (item: unknown): Id | undefined => {
  const { id, code, userId, name } = Object(item);
  return id ?? code ?? userId ?? name;
};
const nameIn = (item: unknown): string | undefined => Object(item).name;

/** A row whose value is one entry of a list. A stored value is shown and kept even if the list doesn't contain it. */
export function ChoiceRow<Item>(props: ChoiceRowProps<Item> & ChoiceUse<Item>) {
  const { title = '', dataList = [], selectIndex = -1, editable = true, options, auto } = props;
  const { keyOf = keyIn, nameOf = nameIn, open } = props;
  /** The title without its colon, for use in sentences. */
  const label = title.trim().replace(/[:：]$/, '');
  const own = useChoices(dataList, props.choices ? undefined : props.load);
  const choices = props.choices ?? own;
  const { list, state } = choices;

  const keyText = (item: Item | null | undefined) => {
    const key = item ? keyOf(item) : undefined;
    return key === undefined || key === null ? '' : String(key);
  };
  const [shown, setShown] = useEditableValue(props.value);
  const value = keyText(shown) ? shown : undefined;
  const [first] = useState(() => keyText(value));
  const found = value && list.find((item) => keyText(item) === keyText(value));
  const name = value && (nameOf(value) || (found && nameOf(found)));

  const choose = (item: Item | undefined, isAutomatic = false) => {
    setShown(item);
    props.selectCallback?.(item, props.forceUpdate, isAutomatic);
  };

  // A value that has only an id is completed from the list, since its name is submitted too.
  const only = auto === 'first' || (auto === 'single' && list.length === 1) ? list[0] : undefined;
  const none = props.hidden && state === 'loaded' && !list.length && !shown ? props.none : undefined;
  const completed = value ? (name && !nameOf(value) ? found : undefined) : (dataList[selectIndex] ?? only ?? none);
  // biome-ignore lint/correctness/useExhaustiveDependencies: run only when the entry changes
  useEffect(() => {
    if (completed) choose(completed, true);
  }, [completed]);

  const isGone = props.isRemembered && state === 'loaded' && !!value && !found && keyText(value) === first;
  // biome-ignore lint/correctness/useExhaustiveDependencies: run only when the entry disappears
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
    else if (list.length) open ? open(choices, value ?? undefined, choose) : openSheet();
    else if (state === 'loaded') {
      pressEarly();
      loadMissingChoices();
    }
  };
  // A single entry has already been chosen automatically, so there is nothing to open.
  const pressEarly = usePressWhileLoading(state, list.length > (only ? 1 : 0), press);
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
