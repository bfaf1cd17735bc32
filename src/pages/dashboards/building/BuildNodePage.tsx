import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { getBuildNodes } from '#/services/dashboards/buildingPlans';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { openNodes } from '../toDo';
import { NodePartList } from './NodePartList';

/** Rights that cannot be loaded leave the nodes without buttons; a message leads here without any. */
export const loadBuildingRights = () =>
  AuthorityUtil.getModuleAuthTargets(storage.enterprise, 'Tellan_Project_Build_Node_For_Mobile', '0', true);

/** What contractors have to finish soon, on all buildings. */
export default function BuildNodePage({ navigation }: { navigation: Navigator }) {
  const list = useRecords({
    load: async (page, { endTime }) => {
      if (page === 0) await loadBuildingRights();
      return getBuildNodes({ endTime, page });
    },
    query: openNodes(),
  });
  return (
    <Page navigation={navigation} title={t('待办楼栋节点')}>
      <NodePartList list={list} byBuilding />
    </Page>
  );
}
