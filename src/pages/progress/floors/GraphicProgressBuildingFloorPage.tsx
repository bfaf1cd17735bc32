/*
 * Loads the stage summary of the current project, groups its rows by building and lets the user
 * pick one floor. The pick travels back through selectCallback in the route params, together with
 * the index of its building, and then the page goes back. Until a record exists, PendingView takes
 * the place of the columns and offers the retry.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { getStageSummary } from '#/services/progress';
import { PendingView } from '#/transport/network/PendingView';
import { useRecord } from '#/widgets/lists/useRecord';
import { Page } from '#/widgets/Page';
import { FloorColumns } from './FloorColumns';
import { groupStageSummaryByBuilding } from './groupFloors';

interface ChosenFloor {
  buildingId: Id;
  buildingName: string;
  floorId: Id;
  floorName?: string;
}

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    params: {
      item: {
        inspectionTypeId?: Id;
        /** The building that is open at first. */
        selectedIndex?: number;
        selectCallback?: (chosen: ChosenFloor, buildingIndex: number) => void;
      };
      title?: string;
    };
  };
}

/** The user chooses a floor that is not finished. */
export default function GraphicProgressBuildingFloorPage({ navigation, route }: Props) {
  const { item, title } = route.params;
  const { inspectionTypeId, selectedIndex, selectCallback } = item;
  const { record, error, retry } = useRecord({
    load: async () => groupStageSummaryByBuilding(await getStageSummary(storage.loadProject(), inspectionTypeId)),
    query: inspectionTypeId,
  });
  return (
    <Page navigation={navigation} title={title ?? t('进度填报')}>
      {record ? (
        <FloorColumns
          buildings={record}
          selectedIndex={selectedIndex}
          onPress={({ floorId, floorName, buildingId }, { name }, index) => {
            // The caller gets the choice before the page goes back, so it already has it when it
            // shows again. Without a callback a tap only goes back.
            selectCallback?.({ buildingId, floorName, floorId, buildingName: name }, index);
            storage.goBack(navigation, route.key);
          }}
        />
      ) : (
        <PendingView error={error} onRetry={retry} />
      )}
    </Page>
  );
}
