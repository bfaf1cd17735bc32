import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { color, inColumn, space } from '#/core/tokens';
import { AboveBar, CreateBar } from '#/records';
import { PROJECT_SETUP_CHANGED } from '#/services/projectSetup';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { SearchField } from '#/widgets/search/SearchField';

interface Props<T> {
  navigation: Navigator;
  title: string;
  load: () => Promise<readonly T[]>;
  renderRow: (record: T) => ReactNode;
  /** Groups the rows under titles. */
  titleOf?: (record: T) => string;
  /** The titles are letters, which serve as an index for a long list. */
  lettered?: boolean;
  /** Filters the rows while the user types, because the whole list is loaded. */
  search?: { placeholder: string; find: (records: readonly T[], text: string) => readonly T[] };
  onCreate?: () => void;
  /** Texts for an empty list, and for the button that creates its first record. */
  empty?: string;
  create?: string;
}

/** Finds the records that contain the typed text. */
export const byText =
  <T,>(textsOf: (record: T) => readonly (string | undefined)[]) =>
  (records: readonly T[], text: string): T[] =>
    records.filter((record) => textsOf(record).some((word) => word?.includes(text)));

/** All records of one type in a project, with a button for a new one. */
export function SetupListPage<T>({ navigation, title, load, search, onCreate, empty, create, ...rows }: Props<T>) {
  const [text, setText] = useState('');
  const list = useRecords<T, null>({
    load,
    query: null,
    reloadOn: [PROJECT_SETUP_CHANGED],
  });
  const wanted = text.trim();
  const found = wanted && search ? search.find(list.records, wanted) : list.records;
  const nothing = wanted ? (
    <NoDataView text={t('未搜索到相关结果')} />
  ) : (
    empty && (
      <View style={styles.empty}>
        <NoDataView text={empty} style={styles.picture} />
        {create && onCreate && <ActionButton text={create} isDisabled={() => false} onPress={onCreate} />}
      </View>
    )
  );
  // An empty list has its own button for the first record.
  const hasBar = onCreate && (!create || list.records.length > 0);
  return (
    <Page navigation={navigation} title={title}>
      <AboveBar bar={hasBar && <CreateBar onPress={onCreate} />}>
        {search && (
          <View style={styles.search}>
            <SearchField value={text} placeholder={search.placeholder} onChangeText={setText} />
          </View>
        )}
        <RecordList
          list={{ ...list, records: found }}
          titleOf={wanted ? undefined : rows.titleOf}
          lettered={rows.lettered && !wanted}
          renderRow={({ item }) => rows.renderRow(item)}
          empty={nothing || undefined}
          contentStyle={inColumn.form}
        />
      </AboveBar>
    </Page>
  );
}

const styles = StyleSheet.create({
  search: { ...inColumn.form, padding: space.target, backgroundColor: color.white },
  empty: { ...inColumn.form, flex: 1, padding: space.row },
  picture: { flex: 0, paddingVertical: 40 },
});
