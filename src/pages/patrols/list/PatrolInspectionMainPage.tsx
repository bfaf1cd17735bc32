import { StatusBar, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { DataListContainerView } from '#/records/menuLists/DataListContainerView';
import { Tellan_Project_Patrol_Inspection_For_Mobile as moduleCode } from '#/rights/moduleCodes';
import { PageHeader } from '#/widgets/header/PageHeader';

interface Props {
  navigation: Navigator;
  route: { key: string; params?: { title?: string; item?: { taskItemId?: Id } } };
}

/** The findings of patrols. If opened from a task, only those that were recorded for it. */
export function PatrolInspectionMainPage({ navigation, route }: Props) {
  const { title = t('公司巡检'), item } = route.params ?? {};
  const taskItemId = item?.taskItemId;
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={title} onBack={() => storage.goBack(navigation, route.key)} />
      <DataListContainerView
        navigation={navigation}
        item={item}
        dataKey={taskItemId ? `PatrolInspectionTask_${taskItemId}` : 'PatrolInspectionMain'}
        pageConfig={{ floatBarView: 'FormEntryView', moduleCode }}
        viewConfig={{
          moduleCode,
          baseUrl: '/statistic/{deptId}/projectInspections',
          ...(taskItemId && { params: { taskItemId } }),
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
