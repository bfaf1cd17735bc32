/*
 * Shows the chosen item's name in a row and opens an action sheet when the row is pressed. The
 * component keeps no choice of its own: the pick goes to `selectCallback`, and the row changes
 * once the parent passes a new `selectIndex`.
 */
import { t } from '#/core/i18n';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { SelectDetailRow } from './places/SelectDetailRow';

interface Props<Item> {
  title?: string;
  dataList?: readonly Item[];
  /** Index of the chosen item, or −1 if there is none. */
  selectIndex?: number;
  getItemName?: (item: Item) => string;
  selectCallback?: (item: Item, list: readonly Item[]) => void;
  placeholder?: string;
  showRequired?: boolean;
}

/**
 * `Object` turns null and undefined into an empty object, so an item without a name gives empty
 * text instead of an error.
 */
const nameOf = (item: unknown): string => String(Object(item).name ?? '');

/** A row whose value is chosen from an action sheet. */
export function ActionSheetSelectView<Item>(props: Props<Item>) {
  const { title = '', dataList = [], selectIndex = -1, getItemName = nameOf, selectCallback } = props;
  // Index −1 finds nothing, which leaves the content empty.
  const chosen = dataList[selectIndex];
  const choose = () => {
    const done = (item: Item) => selectCallback?.(item, dataList);
    SelectActionSheet.show(title, [...dataList], selectIndex, done, { getItemText: getItemName });
  };
  return (
    <RequiredStarView showStar={props.showRequired}>
      <SelectDetailRow
        title={title}
        content={chosen === undefined ? '' : getItemName(chosen)}
        placeholder={props.placeholder ?? t('请选择')}
        bottomSeparator="indent"
        onPress={choose}
      />
    </RequiredStarView>
  );
}
