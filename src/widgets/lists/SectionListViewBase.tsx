import { createRef, PureComponent, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { AppText } from '../AppText';
import { NoDataView } from '../NoDataView';
import { LoadingView } from '../overlay/LoadingView';
import { FailedView } from './FailedView';
import { ListEnd } from './ListEnd';
import { type RowInfo, SectionedList, type SectionedListHandle, type SectionInfo } from './SectionedList';
import type { ListRow, Section } from './sections';

type List<Row> = SectionListViewBase<Row>;

interface SectionListProps<Row = ListRow> {
  dataArray?: Section<Row>[];
  isLoading?: boolean;
  /** Why the last load failed. */
  error?: unknown;
  /** The number of the next page. 0 while nothing is loaded. */
  page?: number | string;
  hasMore?: boolean;
  refreshing?: boolean;
  stickySectionHeadersEnabled?: boolean;
  dataListStyle?: StyleProp<ViewStyle>;
  /** Shows cards of at least this width side by side on wide windows. */
  cardWidth?: number;
  renderItemView?: (row: Row, index: number) => ReactNode;
  renderSeparatorView?: (list: List<Row>) => ReactNode;
  renderEmptyView?: () => ReactNode;
  renderHeaderView?: (list: List<Row>) => ReactNode;
  renderFooterView?: (list: List<Row>) => ReactNode;
  renderListHeader?: (list: List<Row>) => ReactNode;
  renderListFooter?: (list: List<Row>) => ReactNode;
  renderSectionHeaderView?: (info: SectionInfo<Row>) => ReactNode;
  renderSectionFooterView?: (info: SectionInfo<Row>) => ReactNode;
  renderKeyExtractor?: (row: Row, index: number) => string;
  onEndReached?: (list: List<Row>) => void;
  onRefresh?: (list: List<Row>) => void;
  onViewableItemsChanged?: (rows: Row[]) => void;
}

const noSections: never[] = [];

/**
 * The base class of lists whose page stores the records. It renders the list and decides when to load. Lists extend it,
 * or pass the same functions as props. New lists should use `useRecords` and `RecordList`.
 */
export class SectionListViewBase<
  Row = ListRow,
  Props extends SectionListProps<Row> = SectionListProps<Row>,
  State = object,
> extends PureComponent<Props, State> {
  private readonly list = createRef<SectionedListHandle>();
  /** True if the last load started from the first page. Its error is shown above the rows, which are then outdated. */
  private isRefresh = true;
  private asksMore = false;

  componentDidMount(): void {
    this.fetchData(0);
  }

  /** The page around the list may also reload it by itself. */
  componentDidUpdate({ isLoading: wasLoading = true }: Props): void {
    const { isLoading = true } = this.props;
    if (isLoading === wasLoading) return;
    if (isLoading) this.isRefresh = !this.asksMore;
    else this.asksMore = false;
  }

  /** Loads a page. 0 starts again from the first one. */
  fetchData(_page: number): void {
    // Empty, for lists whose page loads the records.
  }

  renderItemView({ item, index }: RowInfo<Row>): ReactNode {
    return this.props.renderItemView?.(item, index) ?? <AppText>{`item${index}`}</AppText>;
  }

  renderSeparatorView(): ReactNode {
    return this.props.renderSeparatorView?.(this.asList());
  }

  renderEmptyView(): ReactNode {
    return this.props.renderEmptyView?.() ?? <NoDataView text={t('暂无数据')} />;
  }

  /** Shown above the rows. Scrolls with them. */
  renderHeaderView(): ReactNode {
    return this.props.renderHeaderView?.(this.asList());
  }

  renderFooterView(): ReactNode {
    return this.props.renderFooterView?.(this.asList());
  }

  /** Shown above the list. Does not scroll. */
  renderListHeader(): ReactNode {
    return this.props.renderListHeader?.(this.asList());
  }

  renderListFooter(): ReactNode {
    return this.props.renderListFooter?.(this.asList());
  }

  renderSectionHeaderView(info: SectionInfo<Row>): ReactNode {
    return this.props.renderSectionHeaderView?.(info);
  }

  renderSectionFooterView(info: SectionInfo<Row>): ReactNode {
    return this.props.renderSectionFooterView?.(info);
  }

  renderKeyExtractor(row: Row, index: number): string {
    return this.props.renderKeyExtractor?.(row, index) ?? String(index);
  }

  renderErrorView(error: unknown): ReactNode {
    return <FailedView error={error} onRetry={this.onRefresh} />;
  }

  /** The rows are rendered again when this value changes. */
  onExtraData(): unknown {
    return undefined;
  }

  getInitialNumToRender(): number | undefined {
    return undefined;
  }

  getDecelerationRate(): 'normal' | 'fast' | number | undefined {
    return undefined;
  }

  /** For floating buttons and similar views. */
  renderOther(): ReactNode {
    return null;
  }

  onEndReached = (): void => {
    const { isLoading = true, hasMore, error } = this.props;
    // After a failure, wait until the user retries.
    if (!isLoading && hasMore !== false && !error) this.loadMore();
  };

  onRefresh = (): void => {
    const { isLoading = true, onRefresh } = this.props;
    if (isLoading) return;
    this.isRefresh = true;
    if (onRefresh) onRefresh(this.asList());
    else this.fetchData(0);
  };

  scrollToLocation(place: Parameters<SectionedListHandle['scrollToLocation']>[0] = {}): void {
    this.list.current?.scrollToLocation(place);
  }

  private loadMore = (): void => {
    const { page = 0, onEndReached } = this.props;
    this.isRefresh = false;
    this.asksMore = true;
    if (onEndReached) onEndReached(this.asList());
    else this.fetchData(Number(page));
  };

  private asList(): List<Row> {
    return this as unknown as List<Row>;
  }

  private readonly drawRow = (info: RowInfo<Row>) => this.renderItemView(info);
  private readonly drawTitle = (info: SectionInfo<Row>) => this.renderSectionHeaderView(info);
  private readonly drawEnd = (info: SectionInfo<Row>) => this.renderSectionFooterView(info);
  private readonly drawSeparator = () => this.renderSeparatorView();
  private readonly keyOf = (row: Row, index: number) => this.renderKeyExtractor(row, index);

  renderList(): ReactNode {
    const { dataArray = noSections, isLoading = true, error, page = 0 } = this.props;
    const isEmpty = !dataArray.length;
    return (
      <SectionedList<Row>
        ref={this.list}
        sections={dataArray}
        rowKey={this.keyOf}
        renderRow={this.drawRow}
        renderTitle={this.drawTitle}
        renderEnd={this.drawEnd}
        renderSeparator={this.drawSeparator}
        stickyTitles={this.props.stickySectionHeadersEnabled}
        cardWidth={this.props.cardWidth}
        extraData={this.onExtraData()}
        header={
          !isEmpty && (
            <>
              {this.isRefresh && <ListEnd error={error} onRetry={this.onRefresh} />}
              {this.renderHeaderView()}
            </>
          )
        }
        footer={
          !isEmpty && (
            <>
              <ListEnd
                isLoading={isLoading && Number(page) > 0}
                error={this.isRefresh ? undefined : error}
                onRetry={this.loadMore}
              />
              {this.renderFooterView()}
            </>
          )
        }
        empty={isEmpty && this.renderEmptyView()}
        refreshing={this.props.refreshing}
        onRefresh={this.onRefresh}
        onEndReached={this.onEndReached}
        onVisible={this.props.onViewableItemsChanged}
        initialCount={this.getInitialNumToRender()}
        decelerationRate={this.getDecelerationRate()}
        style={[styles.list, this.props.dataListStyle]}
      />
    );
  }

  renderData(): ReactNode {
    return (
      <View style={styles.page}>
        {this.renderListHeader()}
        {this.renderList()}
        {this.renderListFooter()}
        {this.renderOther()}
      </View>
    );
  }

  override render(): ReactNode {
    const { dataArray, isLoading = true, error, page = 0 } = this.props;
    if (Number(page) < 1 && isLoading && !error) return <LoadingView />;
    // Keep showing the existing rows if the next ones have failed.
    return error && !dataArray?.length ? this.renderErrorView(error) : this.renderData();
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  list: { flex: 1 },
});
