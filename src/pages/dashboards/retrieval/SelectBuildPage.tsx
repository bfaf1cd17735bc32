import { useState } from 'react';
import { ItemRow } from '#/choosers/checkpoints/rows';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { FootBar } from '#/records';
import { type BuildingTreeProject, getAllBuildings } from '#/services/dashboards/buildingPlans';
import { PendingView } from '#/transport/network/PendingView';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { FoldingTree, type TreeEntry } from '../tree/FoldingTree';
import type { ChosenBuilding } from './conditions';

/** Omits branches of the tree that contain no building. */
const toEntries = (projects: readonly BuildingTreeProject[]): TreeEntry<ChosenBuilding>[] =>
  projects.flatMap(({ projectName, stages = [] }, project) => [
    { id: `${project}`, title: projectName },
    ...stages.flatMap(({ name: stageName, segments = [] }, stage) => {
      const stageId = `${project} ${stage}`;
      if (!segments.length) return [];
      return [
        { id: stageId, parentId: `${project}`, title: stageName },
        ...segments.flatMap(({ name: segmentName, buildings = [] }, segment) => {
          const id = `${stageId} ${segment}`;
          if (!buildings.length) return [];
          return [
            { id, parentId: stageId, title: segmentName },
            ...buildings.map((building) => ({
              id: `building ${building.id}`,
              parentId: id,
              title: building.name,
              leaf: { ...building, projectName, stageName, segmentName, newTitle: `${projectName}_${building.name}` },
            })),
          ];
        }),
      ];
    }),
  ]);

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    params: { selectedBuildings?: ChosenBuilding[]; callback?: (buildings: ChosenBuilding[]) => void };
  };
}

/** Selects buildings from a tree of all projects. */
export default function SelectBuildPage({ navigation, route }: Props) {
  const { selectedBuildings = [], callback } = route.params;
  const [chosen, setChosen] = useState(selectedBuildings);
  const { record, error, retry } = useRecord({
    load: async () => ({ entries: toEntries(await getAllBuildings()) }),
    query: null,
  });
  const isChosen = (building: ChosenBuilding) => chosen.some(({ id }) => sameId(id, building.id));
  const turn = (building: ChosenBuilding) =>
    setChosen((before) => {
      const others = before.filter(({ id }) => !sameId(id, building.id));
      return others.length < before.length ? others : [...before, building];
    });
  const content = () => {
    if (!record) return <PendingView error={error} onRetry={retry} />;
    if (!record.entries.length) return <NoDataView />;
    return (
      <FoldingTree
        entries={record.entries}
        renderLeaf={(building, level) => (
          <ItemRow name={building.name} level={level} ticked={isChosen(building)} onPress={() => turn(building)} />
        )}
      />
    );
  };
  return (
    <Page navigation={navigation} title={t('选择楼栋')}>
      {content()}
      <FootBar
        note={t('已选{{count}}栋', { count: chosen.length })}
        actions={[
          {
            text: t('确定'),
            tone: 'main',
            onPress: () => {
              callback?.(chosen);
              storage.goBack(navigation, route.key);
            },
          },
        ]}
      />
    </Page>
  );
}
