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
  /** At the right of the header. */
  right?: ReactNode;
  /** Of the header, where it shows the record's state. */
  headerColor?: string;
  onBack: () => void;
  /** Stands in place of a record that never came; one that is in sight stays when loading it again fails. */
  error?: unknown;
  onRetry?: () => void;
  /** Loads the record again, for whoever pulls the page down; browsers have a button. */
  onRefresh?: () => void;
  isLoading?: boolean;
  /** At the foot of the page. */
  actions?: readonly RecordAction[];
  /** The state of the record, which goes on where the header ends. */
  band?: ReactNode;
  /** What the page shows of its record; nothing while that is on its way. */
  children?: ReactNode;
  /** Photos and history: below the rest, and beside it where the window is wide. */
  aside?: ReactNode;
  /** Lets the page move to a part of what it shows. */
  scroll?: Pick<ScrollViewProps, 'onScroll'> & { ref: Ref<ScrollView> };
  /** Floats over the page. */
  floating?: ReactNode;
}

/** The record is not this user's to see. */
const isForbidden = (error: unknown) => error instanceof RequestError && error.response?.status === 403;

/** It is gone, or not this user's any more: what is in sight of it must not be dealt with. */
const isTakenAway = (error: unknown) =>
  isForbidden(error) || (error instanceof RequestError && error.response?.status === 404);

/** Stands in place of a record. One that was not taken along into the offline mode does not come by asking again. */
const Missing = ({ error, onRetry }: Pick<Props, 'error' | 'onRetry'>) =>
  worksOffline() ? (
    <NoDataView text={t('单据未缓存')} type={NoDataView.TYPE_NO_HISTORY_CHECKLIST} />
  ) : (
    <PendingView error={error} onRetry={isForbidden(error) ? undefined : onRetry} />
  );

/** The page of one record: its state decides the header and what can be done. */
export function DetailFrame({ title, right, headerColor, onBack, error, onRetry, actions = [], ...content }: Props) {
  const { band, children, aside, scroll, floating, onRefresh, isLoading = false } = content;
  const hasRecord = Children.toArray(children).length > 0 && !isTakenAway(error);
  // Alone in the bar at the foot it would be the loudest thing on the page.
  const isOnlyLoss = actions.every(({ tone }) => tone === 'danger');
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
            {isOnlyLoss && (
              <View style={styles.losing}>
                {actions.map((action) => (
                  <CardAction key={action.text} action={action} />
                ))}
              </View>
            )}
          </RefreshScroll>
          {floating}
          <FootBar column={column} actions={isOnlyLoss ? [] : actions} />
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
  // The band with a record's state goes on where the header ends.
  apart: { paddingTop: 10 },
});
