/*
 * Lists the hazard registers of the current project as cards, and opens the detail page when one
 * is pressed. The list object from useRecords goes to RecordList, which calls renderCard for an
 * item.
 */
import { StyleSheet } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { RecordCard, StateTag } from '#/records';
import { getSafetyHazrds, type HazardRegister } from '#/services/safety';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { stateOf } from './state';

interface Props {
  navigation: Navigator;
}

/** The registers of the project's hazards. */
export default function HazardListPage({ navigation }: Props) {
  const list = useRecords({
    // The project is read inside the function, so a load asks for the project stored at that
    // moment, not for the one at the first render.
    load: () => getSafetyHazrds({ projectId: storage.loadProject() }),
    query: null,
  });
  // The defaults keep the word "undefined" out of the title and the author's line. A missing
  // committed flag needs none, since stateOf treats it as not submitted.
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
    <Page navigation={navigation} title={t('危险源清单')}>
      <RecordList list={list} cardWidth={380} renderRow={({ item }) => renderCard(item)} contentStyle={styles.list} />
    </Page>
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
