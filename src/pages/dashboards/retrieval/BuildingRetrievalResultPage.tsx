import { ItemRow } from '#/choosers/checkpoints/rows';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { type FoundBuilding, type FoundProject, searchBuildings } from '#/services/dashboards/buildingPlans';
import { PendingView } from '#/transport/network/PendingView';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { BUILDING_NODES } from '../toDo';
import { FoldingTree, type TreeEntry } from '../tree/FoldingTree';

const toEntries = (found: readonly FoundProject[]): TreeEntry<FoundBuilding>[] =>
  found.flatMap(({ projectName, stages = [] }, project) => [
    { id: `${project}`, title: projectName },
    ...stages.flatMap(({ projectStageName, buildings = [] }, stage) => [
      { id: `${project} ${stage}`, parentId: `${project}`, title: projectStageName },
      ...buildings.map((building) => ({
        id: `building ${building.id}`,
        parentId: `${project} ${stage}`,
        title: `${building.segmentName ?? ''}_${building.name ?? ''}`,
        leaf: building,
      })),
    ]),
  ]);

interface Props {
  navigation: Navigator;
  route: { params?: { params?: object } };
}

/** The buildings found, each with its current nodes. */
export default function BuildingRetrievalResultPage({ navigation, route }: Props) {
  const { record, error, retry } = useRecord({
    load: async (query) => ({ entries: toEntries(await searchBuildings(query)) }),
    query: route.params?.params ?? {},
    reloadOn: [BUILDING_NODES],
  });
  const openBuilding = (building: FoundBuilding) => {
    const { contractorCode, contractorName, coperationCorpId, projectId, projectStageName, projectName } = building;
    storage.pushNext(navigation, 'BuildInfoPage', {
      building,
      segmentData: { contractorCode, contractorName, coperationCorpId },
      projectData: { id: projectId, name: projectStageName, projectName },
    });
  };
  const content = () => {
    if (!record) return <PendingView error={error} onRetry={retry} />;
    if (!record.entries.length) return <NoDataView text={t('很抱歉，没有找到相关的内容')} />;
    return (
      <FoldingTree
        entries={record.entries}
        startsOpen
        renderLeaf={(building, level) => (
          <ItemRow
            name={`${building.segmentName ?? ''}_${building.name ?? ''}`}
            path={`${t('当前节点:')}${building.currentBuildingPlanNodeInfo?.name ?? ''}`}
            level={level}
            opens
            onPress={() => openBuilding(building)}
          />
        )}
      />
    );
  };
  return (
    <Page navigation={navigation} title={t('检索结果')}>
      {content()}
    </Page>
  );
}
