import { StyleSheet, View } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { RecordCard, StateTag } from '#/pages/common/records';
import { requireData } from '#/services/request';
import { getSafetyHazrds, type HazardRegister } from '#/services/safety';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { stateOf } from './state';

interface Props {
  navigation: Navigator;
}

/** What the project has found to be dangerous, register by register. */
export default function HazardListPage({ navigation }: Props) {
  const list = useRecords({
    load: async () => requireData(await getSafetyHazrds({ projectId: storage.loadProject() })),
    query: null,
  });
  const renderCard = ({ id, name = '', committed, createTime, creatorName = '' }: HazardRegister) => (
    <RecordCard
      title={name}
      isName
      icon="icon_scroll_news_warning"
      state={<StateTag {...stateOf(committed)} />}
      lines={[`${t('创建时间:')} ${formatDate(createTime, 'yyyy.MM.dd hh:mm')}`, `${t('编制人:')} ${creatorName}`]}
      onPress={() => storage.pushNext(navigation, 'HazardDetailPage', { id, name, committed })}
    />
  );
  return (
    <View style={styles.page}>
      <PageHeader title={t('危险源清单')} onBack={() => storage.goBack(navigation)} />
      <RecordList list={list} cardWidth={380} renderRow={({ item }) => renderCard(item)} contentStyle={styles.list} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page }, list: { paddingTop: 10 } });
