import { Children, type ReactNode, type Ref } from 'react';
import { type ScrollView, type ScrollViewProps, StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, inColumn, space, wideWindow, column as widths } from '#/core/tokens';
import { worksOffline } from '#/transport/network/connection';
import { PendingView } from '#/transport/network/PendingView';
import { RequestError } from '#/transport/RequestError';
import { FootBar } from '#/widgets/buttons/FootBar';
import type { RecordAction } from '#/widgets/buttons/recordActions';
import { PageHeader } from '#/widgets/header/PageHeader';
import { ListEnd } from '#/widgets/lists/ListEnd';
import { RefreshScroll } from '#/widgets/lists/RefreshScroll';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { CardAction } from './CardActions';

interface Props {
  title: string;
  /** Shown at the right of the header. */
  right?: ReactNode;
  /** Colour of the header if it shows the record's state. */
  headerColor?: string;
  onBack: () => void;
  /** Shown if the record couldn't be loaded. If a reload fails, the loaded record stays visible. */
  error?: unknown;
  onRetry?: () => void;
  /** Reloads the record when the user pulls the page down. In browsers there is a button instead. */
  onRefresh?: () => void;
  isLoading?: boolean;
  /** Buttons at the bottom of the page. */
  actions?: readonly RecordAction[];
  /** The record's state, shown directly below the header. */
  band?: ReactNode;
  /** The content of the record. Empty while the record is loading. */
  children?: ReactNode;
  /** Photos and history. Shown below the content, or beside it in wide windows. */
  aside?: ReactNode;
  /** Lets the page scroll to a part of its content. */
  scroll?: Pick<ScrollViewProps, 'onScroll'> & { ref: Ref<ScrollView> };
  /** Floats over the page. */
  floating?: ReactNode;
}

/** The user has no right to see the record. */
const isForbidden = (error: unknown) => error instanceof RequestError && error.response?.status === 403;

/** The record was deleted or is no longer accessible, so the page must not offer actions for it. */
const isInaccessible = (error: unknown) =>
  isForbidden(error) || (error instanceof RequestError && error.response?.status === 404);

/** Shown instead of a record. Offline there is no retry, since the record is not on the device. */
const Missing = ({ error, onRetry }: Pick<Props, 'error' | 'onRetry'>) =>
  worksOffline() ? (
    <NoDataView text={t('单据未缓存')} type={NoDataView.TYPE_NO_HISTORY_CHECKLIST} />
  ) : (
    <PendingView error={error} onRetry={isForbidden(error) ? undefined : onRetry} />
  );

/** The page of one record. The record's state determines the header and the actions. */
export function DetailFrame({ title, right, headerColor, onBack, error, onRetry, actions = [], ...content }: Props) {
  const { band, children, aside, scroll, floating, onRefresh, isLoading = false } = content;
  const hasRecord = Children.toArray(children).length > 0 && !isInaccessible(error);
  // A delete button alone in the bottom bar would stand out too much.
  const areAllDangerous = actions.every(({ tone }) => tone === 'danger');
  const hasColumns = useWindowDimensions().width >= wideWindow.sections && !!aside;
  const column = hasColumns ? 'pair' : 'reading';
  return (
    <View style={styles.page}>
      <StatusBar
        barStyle={headerColor ? 'light-content' : storage.getBarStyle()}
        backgroundColor={headerColor ?? AppTheme.primaryColor}
      />
      <PageHeader column={column} title={title} right={right} onBack={onBack} ground={headerColor} />
      {error && !hasRecord ? (
        <Missing error={error} onRetry={onRetry} />
      ) : hasRecord ? (
        <>
          <RefreshScroll
            {...scroll}
            scrollEventThrottle={50}
            contentContainerStyle={[styles.content, hasColumns && styles.wide, !headerColor && styles.apart]}
            refreshing={isLoading}
            onRefresh={onRefresh}
          >
            {!!error && onRetry && <ListEnd error={error} onRetry={onRetry} />}
            {band}
            {hasColumns ? (
              <View style={styles.columns}>
                <View style={styles.column}>{children}</View>
                <View style={styles.column}>{aside}</View>
              </View>
            ) : (
              <>
                {children}
                {aside}
              </>
            )}
            {areAllDangerous && (
              <View style={styles.losing}>
                {actions.map((action) => (
                  <CardAction key={action.text} action={action} />
                ))}
              </View>
            )}
          </RefreshScroll>
          {floating}
          <FootBar column={column} actions={areAllDangerous ? [] : actions} />
        </>
      ) : (
        <LoadingView />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  content: { ...inColumn.reading, paddingBottom: 24 },
  wide: { maxWidth: widths.pair },
  columns: { flexDirection: 'row', gap: 24 },
  column: { flex: 1, minWidth: 0 },
  losing: { flexDirection: 'row', paddingHorizontal: space.row, paddingTop: 24 },
  // Not needed below a coloured header, which is followed by the band with the record's state.
  apart: { paddingTop: 10 },
});
