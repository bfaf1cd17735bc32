import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { getBuildNodes } from '#/services/dashboards/buildingPlans';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { BUILDING_NODES, openNodes } from '../toDo';
import { NodePartList } from './NodePartList';

/** If the rights can't be loaded, nodes have no buttons. They aren't loaded yet if a message opens this page. */
export const loadBuildingRights = () =>
  AuthorityUtil.getModuleAuthTargets(storage.enterprise, 'Tellan_Project_Build_Node_For_Mobile', '0', true);

/** The nodes of all buildings that the contractors have to finish soon. */
export default function BuildNodePage({ navigation }: { navigation: Navigator }) {
  const list = useRecords({
    load: async (page, { endTime }) => {
      if (page === 0) await loadBuildingRights();
      return getBuildNodes({ endTime, page });
    },
    query: openNodes(),
    // Without a finished node, those on the next pages move up. They would be skipped if the list did not reload.
    reloadOn: [BUILDING_NODES],
  });
  return (
    <Page navigation={navigation} title={t('待办楼栋节点')}>
      <NodePartList list={list} byBuilding />
    </Page>
  );
}
