import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { BillStateTabs } from '#/pages/common/inspectionList';
import { BarItems } from '#/widgets/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import type { ChosenCheckpoint } from '../module/CheckpointTab';
import { type QualityModuleType, qualityModules } from '../module/modules';
import { SearchButton } from '../module/SearchButton';
import { quality } from '../settings/quality';
import { CreateButton } from './CreateButton';

interface Params extends ChosenCheckpoint {
  title?: string;
  type: QualityModuleType;
}

interface Props {
  navigation: Navigator;
  route: { params: Params };
}

/** The bills about one thing that is checked. */
export default function QualityMainPage({ navigation, route }: Props) {
  const { title, type, ...checkpoint } = route.params;
  const module = qualityModules[type];
  const [filterInfo] = useState(module.filterInfo);
  return (
    <View style={styles.page}>
      <PageHeader
        title={title}
        left={
          <>
            <BarItems navigation={{ goBack: () => storage.goBack(navigation) }} />
            <CreateButton {...{ navigation, type }} more={checkpoint} />
          </>
        }
        right={<SearchButton navigation={navigation} />}
      />
      <BillStateTabs
        feature={quality}
        tabs={module.tabs}
        filterInfo={filterInfo}
        inspectionType={type}
        checkpointId={checkpoint.qualityCheckpointId}
        checkpointName={checkpoint.qualityCheckpointName}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
