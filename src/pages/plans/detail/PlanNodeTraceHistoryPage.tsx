/*
 * Draws a list of records that arrives in the route params together with the function that renders
 * one of them. It loads nothing itself and shows what the caller passed.
 */
import type { ReactElement, ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';

export interface TraceHistoryParams<Item extends { id?: Id } = { id?: Id }> {
  /** Oldest first. */
  items?: Item[];
  /**
   * Must set a key on the element it returns, as the page adds none. The index counts after the
   * reversal, so 0 is the newest record.
   */
  renderItem(item: Item, index: number): ReactElement;
  renderHeader?: ReactNode;
  title?: string;
}

interface Props {
  navigation: Navigator;
  route: { params: TraceHistoryParams };
}

/** All records of one type, newest first. The page that opens this one decides how they are rendered. */
export default function PlanNodeTraceHistoryPage({ navigation, route }: Props) {
  // The array belongs to the caller, which relies on its order. As reverse works in place, the
  // page reverses a copy.
  const { items = [], renderItem, renderHeader, title } = route.params;
  return (
    <Page navigation={navigation} title={title ?? t('操作历史')}>
      <ScrollView contentContainerStyle={styles.content}>
        {renderHeader}
        {items.length ? [...items].reverse().map(renderItem) : <NoDataView text={t('暂无节点数据')} />}
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({ content: { ...inColumn.reading, paddingBottom: 24, backgroundColor: color.white } });
