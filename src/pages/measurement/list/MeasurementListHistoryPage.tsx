import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { PageHeader } from '#/widgets/header/PageHeader';
import { MeasurementListView } from './MeasurementListView';

interface Props {
  navigation: Navigator;
  route: { params: { filter: { id: Id } } };
}

/** What was measured in the same place before. */
export default function MeasurementListHistoryPage({ navigation, route }: Props) {
  return (
    <View style={styles.page}>
      <PageHeader title={t('历史记录')} onBack={() => storage.goBack(navigation)} />
      <MeasurementListView qcState="history" filter={route.params.filter} readonly />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
