/*
 * Shows the contents of the chosen works as a foldable list whose items can be ticked. The open
 * contents and the ticked items are separate states, and the flat list of rows is derived from the
 * contents and the open set. Ticks stay local to the page until the user confirms. Leaving in
 * another way doesn't call the callback, so the caller keeps its former selection.
 */
import { useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { lastUsedIn, rememberUsed } from '#/choosers/checkpoints/lastUsedItems';
import { GroupRow, ItemRow, StandardsAction } from '#/choosers/checkpoints/rows';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { inColumn } from '#/core/tokens';
import { FootBar } from '#/records';
import { WindowList } from '#/widgets/lists/WindowList';
import { Page } from '#/widgets/Page';
import type { ChosenItem, Content } from '../bill/catalogue';

export interface ItemListParams {
  contents: Content[];
  selectedItems: readonly ChosenItem[];
  callback: (items: ChosenItem[]) => void;
}

interface Props {
  navigation: Navigator;
  route: { params: ItemListParams };
}

const CATALOGUE = 'measurement';

/**
 * A row without an item is the heading of its content.
 */
type Row = { key: string; content: Content; item?: ChosenItem };

/** Lets the user select the items to measure for the chosen works. */
export default function MeasurementItemListPage({ navigation, route }: Props) {
  const { contents, selectedItems, callback } = route.params;
  const [chosen, setChosen] = useState<readonly ChosenItem[]>(selectedItems);
  const isChosen = (item: ChosenItem) => chosen.some(({ id }) => sameId(id, item.id));
  // Computed once, on the first render. A single content starts open, and otherwise those that
  // hold a ticked item. With nothing ticked, the content of the item that lastUsedIn returns first
  // opens: if it belongs to the second of three contents, only the second does.
  const [open, setOpen] = useState<ReadonlySet<Content>>(() => {
    const [last] = lastUsedIn(
      CATALOGUE,
      contents.flatMap(({ items }) => items),
    );
    const isWanted = (item: ChosenItem) => isChosen(item) || (!selectedItems.length && item === last);
    return new Set(contents.filter(({ items }) => contents.length === 1 || items.some(isWanted)));
  });
  const rows = useMemo(
    () =>
      contents.flatMap((content): Row[] => [
        { key: `${content.id}`, content },
        ...(open.has(content) ? content.items : []).map((item) => ({
          key: `${content.id}_${item.id}`,
          content,
          item,
        })),
      ]),
    [contents, open],
  );

  const toggleContent = (content: Content) => {
    // React compares state by identity, so a changed copy is needed for the list to be drawn
    // again.
    const after = new Set(open);
    // delete returns false if the content wasn't open, and then it is added.
    if (!after.delete(content)) after.add(content);
    setOpen(after);
  };
  const toggleItem = (item: ChosenItem) =>
    setChosen(isChosen(item) ? chosen.filter(({ id }) => !sameId(id, item.id)) : [...chosen, item]);
  const done = () => {
    rememberUsed(CATALOGUE, chosen);
    callback([...chosen]);
    storage.goBack(navigation);
  };
  const openStandard = ({ id }: ChosenItem) =>
    storage.pushNext(navigation, 'MeasurementItemDetailPage', { item: { itemId: id } });

  const render = ({ content, item }: Row) =>
    item ? (
      <ItemRow
        name={item.name}
        level={1}
        ticked={isChosen(item)}
        actions={<StandardsAction onPress={() => openStandard(item)} />}
        onPress={() => toggleItem(item)}
      />
    ) : (
      <GroupRow name={content.name} open={open.has(content)} onPress={() => toggleContent(content)} />
    );
  return (
    <Page navigation={navigation} title={t('实测细项')}>
      <WindowList entries={rows} render={render} style={styles.list} />
      <FootBar
        note={t('已选{{count}}项', { count: chosen.length })}
        actions={[{ text: t('确定'), tone: 'main', onPress: done }]}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, ...inColumn.form },
});
