import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { inColumn } from '#/core/tokens';
import { useFullHeader } from '../header/headerAction';
import { NoDataView } from '../NoDataView';
import { LoadingView } from '../overlay/LoadingView';
import { DateGroupHeaderView } from '../rows/DateGroupHeaderView';
import { FailedView } from './FailedView';
import { LetterBar } from './LetterBar';
import { ListEnd } from './ListEnd';
import { type RowInfo, SectionedList, type SectionedListHandle } from './SectionedList';
import { groupRows } from './sections';
import type { Records } from './useRecords';

interface Props<T> {
  list: Records<T>;
  renderRow: (info: RowInfo<T>) => ReactNode;
  /** Groups the rows by title, for example by day. */
  titleOf?: (record: T) => string;
  /** The titles are letters. Shows them beside the list for quick access. */
  lettered?: boolean;
  /** Shows cards of at least this width side by side on wide windows. */
  cardWidth?: number;
  /** Shown above the rows. Scrolls with them. */
  header?: ReactNode;
  /** Shown instead of "暂无数据". */
  empty?: ReactNode;
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
}

const drawTitle = ({ section }: { section: { key: string } }) => <DateGroupHeaderView text={section.key} />;

/** Shows the records of `useRecords`, or that they are loading, missing or could not be loaded. */
export function RecordList<T>(props: Props<T>) {
  const { list, titleOf, header } = props;
  const { records, loading, error, failed, page, keyOf } = list;
  useFullHeader(!!props.cardWidth);
  const rows = useRef<SectionedListHandle>(null);

  const shown = useRef<string[]>([]);
  const sections = useMemo(
    () => (titleOf ? groupRows(records, titleOf, shown.current) : [{ key: '', data: records as T[] }]),
    [records, titleOf],
  );
  useEffect(() => {
    shown.current = sections.map(({ key }) => key);
  }, [sections]);

  const isEmpty = !records.length;
  if (isEmpty && (loading !== undefined || error)) {
    return (
      <View style={[styles.list, props.style]}>
        {header}
        {loading !== undefined ? <LoadingView /> : <FailedView error={error} onRetry={list.retry} />}
      </View>
    );
  }
  const content = (
    <SectionedList
      ref={rows}
      sections={sections}
      rowKey={keyOf}
      renderRow={props.renderRow}
      renderTitle={titleOf && drawTitle}
      cardWidth={props.cardWidth}
      header={
        <>
          {failed === 0 && <ListEnd error={error} onRetry={list.retry} />}
          {header}
        </>
      }
      footer={<ListEnd isLoading={!!loading} error={failed ? error : undefined} onRetry={list.retry} />}
      empty={props.empty ?? <NoDataView />}
      refreshing={loading === 0 && page > 0}
      onRefresh={list.reload}
      onEndReached={list.loadMore}
      style={[styles.list, props.style]}
      contentStyle={props.contentStyle}
    />
  );
  if (!props.lettered || isEmpty) return content;
  return (
    <View style={styles.lettered}>
      {content}
      <LetterBar list={rows} sections={sections} />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  lettered: { ...inColumn.form, flex: 1, flexDirection: 'row' },
});
