/*
 * Shows a list of entries that can be browsed through nested categories or searched by text. The
 * opened categories form a path, whose end decides which subcategories and entries are visible. A
 * search text suspends this browsing and looks through the whole list, and clearing it returns to
 * the same path. Browsing and searching work on the data passed in and load nothing, and the
 * caller decides how an entry looks.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { GroupRow } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { AppTheme } from '#/core/theme';
import { color, inColumn, size, space } from '#/core/tokens';
import type { FacilityCategory } from '#/services/materials';
import { AppText } from '#/widgets/AppText';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';
import { SearchField } from '#/widgets/search/SearchField';
import { useGoUp } from '#/widgets/tabs/useGoUp';

/**
 * Only the id is required, so both full dictionary entries and plain categories can be listed.
 */
interface Entry {
  id: Id;
  name?: string;
  code?: string;
  specification?: string;
  modelNum?: string;
  categoryId?: Id;
}

interface Props<Item extends Entry> {
  dataList: readonly Item[];
  /** Without categories, all entries are in a single list. */
  categoryList?: readonly FacilityCategory[];
  /** The category that is shown first. */
  categoryId?: Id;
  renderItem: (item: Item) => ReactNode;
}

/** The dictionary of materials and devices by category, or all entries that contain the search text. */
export function FacilityCategoryListView<Item extends Entry>(props: Props<Item>) {
  const { dataList, categoryList = [], categoryId, renderItem } = props;
  // The opened categories from the outermost to the innermost. The starting `categoryId` is not
  // part of it, so an empty path means the first level.
  const [path, setPath] = useState<readonly FacilityCategory[]>([]);
  const [keyword, setKeyword] = useState('');
  // A text of spaces alone counts as no search.
  const words = keyword.trim();
  // Going up removes the last category of the path. During a search or on the first level there is
  // nothing to go up to, so no handler is passed.
  useGoUp(!words && path.length ? () => setPath(path.slice(0, -1)) : undefined);
  const current = path.at(-1)?.id ?? categoryId;
  // Only the direct children of the current category. Categories without a parent are excluded
  // before the ids are compared.
  const below = words ? [] : categoryList.filter(({ props: { parentId } }) => parentId && sameId(parentId, current));
  // Ignores case and matches any part of a field: 'm8' finds the model 'M8x40'. A missing field
  // does not match.
  const holdsWords = ({ name, code, specification, modelNum }: Item) =>
    [name, code, specification, modelNum].some((text) => text?.toLowerCase().includes(words.toLowerCase()));
  // When browsing, an entry appears only in its own category, not in the ones above it. The search
  // covers all levels, and without categories nothing is filtered out.
  const shown = dataList.filter((item) =>
    words ? holdsWords(item) : !categoryList.length || sameId(item.categoryId, current),
  );
  // The prefix keeps the keys apart if a category and an entry share an id: 12 becomes
  // 'category12' for the one and '12' for the other.
  const rows = [
    ...below.map((category) => ({
      key: `category${category.id}`,
      row: <GroupRow name={category.props.category} onPress={() => setPath([...path, category])} />,
    })),
    ...shown.map((item) => ({ key: String(item.id), row: renderItem(item) })),
  ];
  return (
    <View style={styles.view}>
      <SearchField value={keyword} onChangeText={setKeyword} style={styles.search} />
      {!words && path.length > 0 && (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.path}>
          {path.map(({ id, props: { category } }, index) => (
            <Pressable key={id} role="button" style={styles.crumb} onPress={() => setPath(path.slice(0, index))}>
              <AppText style={index === path.length - 1 && { color: AppTheme.primaryColor }}>
                {index === path.length - 1 ? category : `${category} ->`}
              </AppText>
            </Pressable>
          ))}
        </ScrollView>
      )}
      {rows.length ? (
        <WindowList entries={rows} render={({ row }) => row} />
      ) : (
        <NoDataView text={words ? t('未搜索到相关结果') : t('暂无数据')} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  view: { ...inColumn.form, flex: 1, backgroundColor: color.white },
  search: { marginHorizontal: space.row, marginVertical: 8 },
  path: { flexGrow: 0, paddingHorizontal: space.row },
  crumb: { minHeight: size.target, justifyContent: 'center', marginRight: 8 },
});
