/*
 * Shows a page on which the user ticks entries, with a search, groups that fold and a footer that
 * counts the ticks. The route's parameters supply the entries and the earlier ticks.
 * `searchEntries` filters by keyword, then `rowsOf` turns the result into rows and leaves out what
 * closed groups hide. The ticks are kept apart from the rows, so searching or folding doesn't drop
 * them. They reach the caller through `callback` only on confirmation, and going back discards
 * them.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { color, font, inColumn, size, space } from '#/core/tokens';
import { FootBar } from '#/widgets/buttons/FootBar';
import { PageHeader } from '#/widgets/header/PageHeader';
import { CheckIcon } from '#/widgets/icons/CheckIcon';
import { loadIcon } from '#/widgets/icons/icons';
import { AboveKeyboard } from '#/widgets/inputs/AboveKeyboard';
import { WindowList } from '#/widgets/lists/WindowList';
import { NoDataView } from '#/widgets/NoDataView';
import { HighlightedText } from '#/widgets/search/HighlightedText';
import { SearchField } from '#/widgets/search/SearchField';
import { type CheckEntry, type CheckRow, rowsOf, searchEntries, toggled } from './checkEntries';

export type { CheckEntry } from './checkEntries';

/**
 * Longer input is cut off without a message: of 25 characters, the first 20 are kept and searched
 * for.
 */
const MAX_KEYWORD = 20;

interface Props {
  navigation?: MaybeNavigator;
  route: {
    params?: {
      title?: string;
      loadData?: () => CheckEntry[];
      selectedList?: CheckEntry[] | null;
      /** Called with the ticked entries when the user confirms. */
      callback?: (ticked: CheckEntry[]) => void;
      /**
       * Drawn between the search field and the list. It receives the full list of entries, not
       * just those found by the search.
       */
      header?: (entries: CheckEntry[], ticked: CheckEntry[]) => ReactNode;
      search?: boolean;
    };
  };
}

/** Lets the user tick entries of a list, which may be grouped. */
export default function CheckListPage({ navigation, route }: Props) {
  const { title, loadData, selectedList, callback, header, search = true } = route.params ?? {};
  // Loaded once, on the first render. The entries must stay the same objects afterwards, since
  // `closed` is a set of these objects and not of their ids.
  const [entries] = useState(() => loadData?.() ?? []);
  const [ticked, setTicked] = useState(selectedList ?? []);
  // Only an explicit `false` closes a group at the start, so a group without `expand` begins open.
  const [closed, setClosed] = useState<ReadonlySet<CheckEntry>>(
    () => new Set(entries.filter((entry) => entry.expand === false)),
  );
  const [keyword, setKeyword] = useState('');
  const rows = useMemo(() => rowsOf(searchEntries(entries, keyword), closed), [entries, keyword, closed]);

  const fold = (entry: CheckEntry) =>
    setClosed((before) => {
      // A copy is needed: if the old set were changed in place, React would see the same reference
      // and the rows wouldn't be computed again.
      const after = new Set(before);
      // The list remembers which groups are open for the next time.
      entry.expand = after.delete(entry);
      // `delete` returned true if the group was closed, which opens it. For an open group it
      // returned false, so the group is added and thereby closed.
      if (!entry.expand) after.add(entry);
      return after;
    });
  const confirm = () => {
    // Without a callback the button does nothing and the page stays open.
    if (!callback) return;
    callback(ticked);
    storage.goBack(navigation, null);
  };

  const render = ({ entry, isGroup }: CheckRow) => {
    // Compared by id, so an entry shows as ticked even if `selectedList` holds other objects than
    // `loadData` returns.
    const isTicked = ticked.some(({ id }) => sameId(id, entry.id));
    const name = <HighlightedText all text={entry.name ?? ''} keywords={keyword} style={styles.name} />;
    // A group's row has no check box; a press on it only opens or closes the group.
    if (isGroup) {
      const icon = closed.has(entry) ? 'icon_drawer_arrow_down' : 'icon_draw_arrow_up';
      return (
        <Pressable role="button" aria-expanded={!closed.has(entry)} style={styles.row} onPress={() => fold(entry)}>
          {name}
          <Image source={loadIcon(icon)} style={styles.arrow} tintColor={color.textSecond} resizeMode="contain" />
        </Pressable>
      );
    }
    return (
      <Pressable
        role="checkbox"
        aria-checked={isTicked}
        style={styles.row}
        onPress={() => setTicked(toggled(ticked, entry))}
      >
        <CheckIcon selected={isTicked} />
        {name}
      </Pressable>
    );
  };

  return (
    <View style={styles.page}>
      <PageHeader title={title || t('选项')} onBack={() => storage.goBack(navigation, null)} />
      <AboveKeyboard>
        <View style={styles.column}>
          {search && (
            <SearchField
              value={keyword}
              placeholder={t('请输入关键字')}
              onChangeText={(text) => setKeyword(text.slice(0, MAX_KEYWORD))}
              style={styles.search}
            />
          )}
          {header?.(entries, ticked)}
        </View>
        {rows.length ? (
          <WindowList entries={rows} render={render} style={styles.list} contentStyle={styles.column} />
        ) : (
          <NoDataView text={t('暂无数据')} type={NoDataView.TYPE_NO_DATA} />
        )}
        <FootBar
          note={t('已选{{count}}项', { count: ticked.length })}
          actions={[{ text: t('确定'), tone: 'main', onPress: confirm }]}
        />
      </AboveKeyboard>
    </View>
  );
}

/**
 * Rows have a minimum height rather than a fixed one, so a long name can wrap and make its row
 * taller.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  column: inColumn.form,
  search: { marginHorizontal: space.settings, marginVertical: 10 },
  list: { flex: 1 },
  row: {
    minHeight: size.choiceRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: space.row,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: color.lineDay,
  },
  name: { flex: 1, color: color.text, fontSize: font.title },
  arrow: { width: 14, height: 8 },
});
