import { type ReactNode, type Ref, useCallback, useImperativeHandle, useMemo, useRef } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { inColumn } from '#/core/tokens';
import { useFullHeader } from '../header/headerAction';
import { type Entry, type Section, toEntries } from './sections';
import { WindowList } from './WindowList';
import type { WindowListHandle, WindowListProps } from './windowListProps';

export interface RowInfo<Row> {
  item: Row;
  index: number;
  section: Section<Row>;
}

export interface SectionInfo<Row> {
  section: Section<Row>;
}

export interface SectionedListHandle {
  /** Item 0 is the title of the section, item 1 its first row. */
  scrollToLocation(place: { sectionIndex?: number; itemIndex?: number; animated?: boolean }): void;
}

type Passed =
  'header' | 'footer' | 'empty' | 'refreshing' | 'onRefresh' | 'onEndReached' | 'initialCount' | 'decelerationRate';

interface SectionedListProps<Row> extends Pick<WindowListProps<Entry<Row>>, Passed> {
  ref?: Ref<SectionedListHandle>;
  sections: readonly Section<Row>[];
  /** Identifies a row within its section. */
  rowKey: (row: Row, index: number) => string;
  renderRow: (info: RowInfo<Row>) => ReactNode;
  renderTitle?: (info: SectionInfo<Row>) => ReactNode;
  renderEnd?: (info: SectionInfo<Row>) => ReactNode;
  /** Shown between the rows of a section. */
  renderSeparator?: () => ReactNode;
  stickyTitles?: boolean;
  /** Shows cards of at least this width side by side if the window has room. Without it, there is one column. */
  cardWidth?: number;
  /** The rows are rendered again when this value changes. */
  extraData?: unknown;
  onVisible?: (rows: Row[]) => void;
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
}

/** Cards side by side. All have the same width, even if the last row is not full. */
const CardRow = ({ columns, cards }: { columns: number; cards: ReactNode[] }) => (
  <View style={styles.cards}>
    {cards.map((card, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the key of the row already identifies its records
      <View key={index} style={{ width: `${100 / columns}%` }}>
        {card}
      </View>
    ))}
  </View>
);

const isTitle = ({ kind }: Entry<unknown>) => kind === 'title';

/** Rows in sections with titles. The list can be of any length. */
export function SectionedList<Row>(props: SectionedListProps<Row>) {
  const { ref, sections, rowKey, renderRow, renderTitle, renderEnd, renderSeparator, extraData } = props;
  const { cardWidth, onVisible } = props;
  useFullHeader(!!cardWidth);
  const list = useRef<WindowListHandle>(null);
  const [titles, ends] = [!!renderTitle, !!renderEnd];
  const { width } = useWindowDimensions();
  const columns = cardWidth ? Math.max(1, Math.floor(width / cardWidth)) : 1;
  const entries = useMemo(
    () => toEntries(sections, { rowKey, columns, titles, ends }),
    [sections, rowKey, columns, titles, ends],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new function renders the rows again
  const render = useCallback(
    (entry: Entry<Row>) => {
      if (entry.kind === 'title') return renderTitle?.(entry);
      if (entry.kind === 'end') return renderEnd?.(entry);
      const { rows, first, section, last } = entry;
      const cards = rows.map((item, index) => renderRow({ item, index: first + index, section }));
      return (
        <>
          {columns === 1 ? cards[0] : <CardRow columns={columns} cards={cards} />}
          {!last && renderSeparator?.()}
        </>
      );
    },
    [renderRow, renderTitle, renderEnd, renderSeparator, columns, extraData],
  );

  const reportVisible = useMemo(
    () =>
      onVisible &&
      ((shown: Entry<Row>[]) => onVisible(shown.flatMap((entry) => (entry.kind === 'rows' ? entry.rows : [])))),
    [onVisible],
  );

  useImperativeHandle(ref, () => ({
    scrollToLocation: ({ sectionIndex = 0, itemIndex = 0, ...options }) => {
      const first = entries.findIndex((entry) => entry.sectionIndex === sectionIndex);
      const row = Math.ceil(itemIndex / columns);
      const index = titles ? first + row : first + Math.max(0, row - 1);
      if (first >= 0 && index < entries.length) list.current?.scrollToIndex(index, options);
    },
  }));

  return (
    <WindowList
      ref={list}
      entries={entries}
      render={render}
      isSticky={props.stickyTitles ? isTitle : undefined}
      onVisible={reportVisible}
      header={props.header}
      footer={props.footer}
      empty={props.empty}
      refreshing={props.refreshing}
      onRefresh={props.onRefresh}
      onEndReached={props.onEndReached}
      initialCount={props.initialCount}
      decelerationRate={props.decelerationRate}
      style={props.style}
      contentStyle={[!cardWidth && styles.column, props.contentStyle]}
    />
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row' },
  column: inColumn.form,
});
