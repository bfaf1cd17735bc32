import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { serverMessage } from '#/transport/request';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FailedView } from '#/widgets/lists/FailedView';
import type { Records } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';

interface Props {
  navigation: Navigator;
  title: ReactNode;
  /** The data that the page needs before it can show a folder. */
  list: Pick<Records<unknown>, 'loading' | 'error' | 'retry'>;
  /** The text if nothing was found, but nothing has failed either. */
  empty?: string;
}

/** Shown instead of a folder while its store is being loaded, or if that has failed. */
export function EntryFrame({ navigation, title, list, empty }: Props) {
  let content = <NoDataView text={empty} />;
  if (list.loading !== undefined) content = <LoadingView />;
  else if (list.error)
    content = <FailedView error={list.error} reason={serverMessage(list.error, '')} onRetry={list.retry} />;
  return (
    <View style={styles.page}>
      <PageHeader title={title} onBack={() => storage.goBack(navigation)} />
      {content}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
