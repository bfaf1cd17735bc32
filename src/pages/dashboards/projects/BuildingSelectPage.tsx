/*
 * Lists the buildings of one site section and opens the details of the one that is pressed.
 * Nothing is requested here: the section arrives with the route.
 */
import { ItemRow } from '#/choosers/checkpoints/rows';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import type { Stage } from '#/services/dashboards/buildingPlans';
import type { StageSegment } from '#/services/projects/api';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';

interface Props {
  navigation: Navigator;
  route: { params: { title?: string; data: { segmentData: StageSegment; projectData: Stage } } };
}

/** The buildings of a site section. */
export default function BuildingSelectPage({ navigation, route }: Props) {
  const { title = t('选择楼栋'), data } = route.params;
  // Both objects are handed on unchanged, since the details page needs the contractor from the
  // section and the ids and names from the stage.
  const { segmentData, projectData } = data;
  // The query is constant because the list depends on no input. A section without buildings gives
  // an empty list.
  const list = useRecords({ load: () => segmentData.buildings ?? [], query: null });
  return (
    <Page navigation={navigation} title={title}>
      <RecordList
        list={list}
        renderRow={({ item: building }) => (
          <ItemRow
            name={building.name}
            opens
            onPress={() => storage.pushNext(navigation, 'BuildInfoPage', { building, segmentData, projectData })}
          />
        )}
      />
    </Page>
  );
}
