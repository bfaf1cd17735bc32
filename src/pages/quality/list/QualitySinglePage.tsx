import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { ModelUpdateNoticeBar } from '#/pages/common/commonViews/ModelUpdateNoticeBar';
import { BillListView } from '#/pages/common/inspectionList';
import type { BillFilter } from '#/services/bills';
import { BarItems } from '#/widgets/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import type { ChosenCheckpoint } from '../module/CheckpointTab';
import { SearchButton } from '../module/SearchButton';
import { quality } from '../settings/quality';
import { CreateButton } from './CreateButton';

interface Props {
  navigation: Navigator;
  route: { params?: { item?: Partial<ChosenCheckpoint> & { qcState?: string; filter?: BillFilter } } };
}

/** The bills behind a number of a chart. */
export default function QualitySinglePage({ navigation, route }: Props) {
  const { qcState, filter, qualityCheckpointId, qualityCheckpointName } = route.params?.item ?? {};
  return (
    <View style={styles.page}>
      <PageHeader
        title={t('质检问题1')}
        left={
          <>
            <BarItems navigation={{ goBack: () => storage.goBack(navigation) }} />
            <CreateButton navigation={navigation} type="inspection" />
          </>
        }
        right={<SearchButton navigation={navigation} />}
      />
      <ModelUpdateNoticeBar />
      <BillListView
        feature={quality}
        {...{ qcState, filter }}
        checkpointId={qualityCheckpointId}
        checkpointName={qualityCheckpointName}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
