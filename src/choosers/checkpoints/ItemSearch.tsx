import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, inColumn, space } from '#/core/tokens';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';
import { SearchField } from '#/widgets/search/SearchField';
import { type Catalogue, type CheckpointNode, type CheckpointRecord, findItems } from './catalogue';

interface Props<Item extends CheckpointRecord> {
  catalogue: Catalogue<Item>;
  words: string;
  placeholder?: string;
  onWords: (words: string) => void;
  renderItem: (item: CheckpointNode<Item>, path: string) => ReactNode;
  /** The catalogue itself, visible while nothing is searched for. */
  children: ReactNode;
}

const keyed = <Item extends CheckpointRecord>(items: readonly CheckpointNode<Item>[]) =>
  items.map((item) => ({ key: String(item.id), item }));

/** A search field above a catalogue, with the items that match. */
export function ItemSearch<Item extends CheckpointRecord>(props: Props<Item>) {
  const { catalogue, words, placeholder = t('名称/编码'), onWords, renderItem, children } = props;
  // A catalogue that is not loaded yet shows its loading state or failure, also while the user types.
  const isSearching = !!words && catalogue.tree.listMap.size > 0;
  const found = isSearching ? keyed(findItems(catalogue, words)) : [];
  return (
    <View style={styles.column}>
      <View style={styles.head}>
        <SearchField value={words} placeholder={placeholder} onChangeText={onWords} />
      </View>
      {found.length > 0 && (
        <WindowList
          entries={found}
          render={({ item }) => renderItem(item, catalogue.pathOf(item).slice(0, -1))}
          style={styles.fill}
        />
      )}
      {isSearching && !found.length && <NoDataView text={t('未搜索到相关结果')} />}
      {/* Stays mounted, so that the user finds the catalogue unchanged after the search. */}
      <View style={isSearching ? styles.hidden : styles.fill}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, ...inColumn.form },
  fill: { flex: 1 },
  hidden: { display: 'none' },
  head: { paddingHorizontal: space.settings, paddingVertical: 10, backgroundColor: color.white },
});
