import { type ComponentType, type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PageName } from '#/core/pages';
import { type Navigator, type PageParams, storage } from '#/core/session';
import type { AnyTopic } from '#/platform/events';
import { AboveBar, CreateBar } from '#/records';
import { TextAction } from '#/records/TextAction';
import type { QueryValues } from '#/transport/query';
import { FilterBarBaseView } from '#/widgets/filter/FilterBarBaseView';
import type { FilterOption } from '#/widgets/filter/FilterOptionListView';
import type { FilterValues } from '#/widgets/filter/FilterPaneView';
import { RecordList } from '#/widgets/lists/RecordList';
import type { RecordAnswer } from '#/widgets/lists/RecordLoader';
import { type Column, TableHead, TableRow } from '#/widgets/lists/RecordTable';
import { type StateTab, StateTabs } from '#/widgets/lists/StateTabs';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';

/** How a new record is added. */
interface Addition {
  label?: () => string;
  page: PageName;
  params?: PageParams;
  isAllowed?: () => boolean;
  /** A second button beside the one for a new record. */
  beside?: { text: () => string; page: PageName };
}

/** The settings of a list of site records. Its page or tab contains nothing else. */
interface Listing<T> {
  load: (page: number, query: QueryValues) => Promise<RecordAnswer<T>>;
  keyOf?: (record: T) => string;
  /** Created when the list opens, because the texts are in the user's language. */
  filters?: () => { cells: readonly FilterOption[]; start?: FilterValues };
  /** For a table. Without columns, the records are cards. */
  columns?: () => readonly Column<T>[];
  Card?: ComponentType<{ record: T; navigation: Navigator }>;
  onPress?: (record: T, navigation: Navigator) => void;
  /** Replaces "暂无数据". */
  empty?: () => string;
  /** The topics that are published when the records change. */
  reloadOn?: AnyTopic | AnyTopic[];
  add?: Addition;
}

interface ViewProps {
  navigation: Navigator;
  query?: QueryValues;
}

function ListingView<T>({ navigation, query, Card, columns, ...listing }: Listing<T> & ViewProps) {
  const [filters] = useState(() => listing.filters?.());
  const [chosen, setChosen] = useState(filters?.start ?? {});
  const [table] = useState(() => columns?.());
  const list = useRecords({
    load: listing.load,
    query: { ...(chosen as QueryValues), ...query },
    reloadOn: listing.reloadOn ? [listing.reloadOn].flat() : undefined,
    keyOf: listing.keyOf,
  });
  const { onPress } = listing;
  const renderRow = (record: T): ReactNode => {
    if (Card) return <Card record={record} navigation={navigation} />;
    return <TableRow columns={table ?? []} record={record} onPress={onPress && (() => onPress(record, navigation))} />;
  };
  return (
    <View style={styles.fill}>
      {filters && (
        <FilterBarBaseView
          cells={filters.cells.map((option) => ({ option }))}
          start={filters.start}
          onChange={setChosen}
        />
      )}
      <RecordList
        list={list}
        cardWidth={Card ? 380 : undefined}
        header={table && <TableHead columns={table} />}
        empty={listing.empty && <NoDataView text={listing.empty()} />}
        renderRow={({ item }) => renderRow(item)}
        contentStyle={!!Card && styles.cards}
      />
    </View>
  );
}

interface Records {
  View: ComponentType<ViewProps>;
  add?: Addition;
}

/** Creates a list from its settings, for a page or for a tab. */
export const listing = <T,>(settings: Listing<T>): Records => ({
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each list, when its file is loaded
  View: (props) => <ListingView {...settings} {...props} />,
  add: settings.add,
});

export interface ListingTab extends StateTab {
  records: Records;
  query?: QueryValues;
}

interface PageProps {
  navigation: Navigator;
  title: string;
  right?: ReactNode;
  /** One list, or several in tabs. */
  records: Records | ListingTab[];
  /** Only for a single list. */
  query?: QueryValues;
  /** Shown between the header and the list. */
  children?: ReactNode;
}

/** The page of a list, with the button for a new record in the same place as on all lists. */
export function ListingPage({ navigation, title, right, records, query, children }: PageProps) {
  const [tabs] = useState(() => (Array.isArray(records) ? records : undefined));
  const [shown, setShown] = useState(tabs ? tabs[0]?.records : (records as Records));
  const { add } = shown ?? {};
  const { beside } = add ?? {};
  const bar = add && add.isAllowed?.() !== false && (
    <CreateBar
      label={add.label?.()}
      onPress={() => storage.pushNext(navigation, add.page, add.params)}
      beside={beside && <TextAction text={beside.text()} onPress={() => storage.pushNext(navigation, beside.page)} />}
    />
  );
  return (
    <Page navigation={navigation} title={title} right={right}>
      <AboveBar bar={bar}>
        {children}
        {tabs ? (
          <StateTabs
            tabs={tabs}
            onShow={(tab) => setShown(tab.records)}
            renderList={(tab) => <tab.records.View navigation={navigation} query={tab.query} />}
          />
        ) : (
          shown && <shown.View {...{ navigation, query }} />
        )}
      </AboveBar>
    </Page>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, cards: { paddingTop: 10 } });
