import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import { GroupRow, ItemRow, StandardsAction } from '#/pages/common/checkpoints/rows';
import { BarItems } from '#/widgets/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { WindowList } from '#/widgets/lists/WindowList';
import type { ChosenItem, Content } from './catalogue';

export interface ItemListParams {
  contents: Content[];
  selectedItems: readonly ChosenItem[];
  callback: (items: ChosenItem[]) => void;
}

interface Props {
  navigation: Navigator;
  route: { params: ItemListParams };
}

type Row = { key: string; content: Content; item?: ChosenItem };

/** The items that can be measured of the chosen works, to be ticked. */
export default function MeasurementItemListPage({ navigation, route }: Props) {
  const { contents, selectedItems, callback } = route.params;
  const [chosen, setChosen] = useState<readonly ChosenItem[]>(selectedItems);
  const isChosen = (item: ChosenItem) => chosen.some(({ id }) => sameId(id, item.id));
  const [open, setOpen] = useState<ReadonlySet<Content>>(
    () => new Set(contents.filter(({ items }) => items.some(isChosen))),
  );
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
    const after = new Set(open);
    if (!after.delete(content)) after.add(content);
    setOpen(after);
  };
  const toggleItem = (item: ChosenItem) =>
    setChosen(isChosen(item) ? chosen.filter(({ id }) => !sameId(id, item.id)) : [...chosen, item]);
  const done = () => {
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
    <View style={styles.page}>
      <PageHeader
        title={t('实测细项')}
        onBack={() => storage.goBack(navigation)}
        right={<BarItems.RightBarItem text={t('确定')} onPress={done} />}
      />
      <WindowList entries={rows} render={render} style={styles.list} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  list: { flex: 1, ...inColumn.form },
});
