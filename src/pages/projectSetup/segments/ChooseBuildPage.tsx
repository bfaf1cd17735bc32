import { useState } from 'react';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { inColumn } from '#/core/tokens';
import { AboveBar, FootBar } from '#/records';
import { getBuildingList, getSegmentList, type SetupBuilding } from '#/services/projectSetup';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { EntryRow } from '../EntryRow';
import type { SetupParams } from '../params';

type Place = Pick<SetupBuilding, 'id' | 'name'>;

interface Params extends SetupParams {
  /** The section that gets the buildings. Undefined for a new one. */
  segmentId?: Id;
  selectBuildings: readonly Place[];
  onChoose?: (places: Place[]) => void;
}

const isIn = (places: readonly Place[], { id }: Place) => places.some((one) => sameId(one.id, id));

/** The buildings that belong to no other section. The user can choose any number of them. */
export default function ChooseBuildPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { key: string; params: Params };
}) {
  const { projectId, tenantId, segmentId, selectBuildings, onChoose } = route.params;
  const [chosen, setChosen] = useState<readonly Place[]>(selectBuildings);
  const load = async () => {
    const [all, segments] = await Promise.all([
      getBuildingList(tenantId, projectId),
      getSegmentList(tenantId, projectId),
    ]);
    const own = segments.find(({ id }) => sameId(id, segmentId))?.buildings ?? [];
    const taken = segments.flatMap(({ buildings = [] }) => buildings);
    // The section may share a building with another one, and must not lose it when the user confirms.
    const free = all.filter((place) => isIn(own, place) || !isIn(taken, place));
    // Deselect buildings that now belong to another section, because the list does not show them.
    setChosen((now) => now.filter((place) => isIn(free, place)));
    return free;
  };
  const list = useRecords<Place, null>({ load, query: null });
  const toggle = (place: Place) =>
    setChosen(isIn(chosen, place) ? chosen.filter(({ id }) => !sameId(id, place.id)) : [...chosen, place]);
  const done = () => {
    onChoose?.([...chosen]);
    storage.goBack(navigation, route.key);
  };
  return (
    <Page navigation={navigation} title={t('选择楼栋')}>
      <AboveBar
        bar={
          <FootBar
            note={t('已选{{count}}项', { count: chosen.length })}
            actions={[{ text: t('确定'), tone: 'main', onPress: done }]}
          />
        }
      >
        <RecordList
          list={list}
          contentStyle={inColumn.form}
          renderRow={({ item }) => (
            <EntryRow title={item.name} checked={isIn(chosen, item)} onPress={() => toggle(item)} />
          )}
        />
      </AboveBar>
    </Page>
  );
}
