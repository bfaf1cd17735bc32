/*
 * Lists the buildings of a project by filling in the general setup list with a loader, texts and a
 * row. Pressing a row opens the building, and the create button opens an empty form.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { getBuildingList } from '#/services/projectSetup';
import { EntryRow } from '../EntryRow';
import type { SetupListProps } from '../params';
import { SetupListPage } from '../SetupListPage';
import { floorsText } from './floorsText';

/** The buildings of a project with the number of their floors. */
export default function BuildListPage({ navigation, route }: SetupListProps) {
  const { projectId, tenantId } = route.params;
  // Without an item, these parameters make the form create a building. The rows add the building
  // for its detail page.
  const own = { projectId, tenantId };
  return (
    <SetupListPage
      navigation={navigation}
      title={t('楼栋楼层')}
      load={() => getBuildingList(tenantId, projectId)}
      empty={t('您还未创建楼栋，请创建')}
      create={t('创建楼栋')}
      onCreate={() => storage.pushNext(navigation, 'BuildCreatePage', own)}
      renderRow={(building) => (
        <EntryRow
          icon="icon_main_building"
          title={building.name}
          note={floorsText(building)}
          onPress={() => storage.pushNext(navigation, 'BuildDetailPage', { ...own, item: building })}
        />
      )}
    />
  );
}
