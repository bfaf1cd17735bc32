/*
 * Shows the buildings of one section for one type of work and reports a tapped floor as finished.
 * The loaded rows are grouped by section, the section named in the route is picked out and its
 * floors go to FloorColumns. A tap opens the date picker, and the picked day starts the report. A
 * success locks the floor at once through local state, which bridges the time until the changed
 * marker has brought new rows.
 */
import { useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { AppDispatch, AppState } from '#/core/state';
import { perform } from '#/records';
import { moduleDataChanged, moduleUpdateKey } from '#/services/moduleData';
import { type FloorProgressRow, fillStageSummary, getStageSummary } from '#/services/progress';
import { PendingView } from '#/transport/network/PendingView';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { useRecord } from '#/widgets/lists/useRecord';
import { Page } from '#/widgets/Page';
import { FloorColumns } from './FloorColumns';
import { type Building, groupStageSummaryBySegment } from './groupFloors';

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    params: { item: { segmentId?: Id; inspectionTypeId?: Id[]; inspectionTypeName?: string[] }; title?: string };
  };
}

/** The page on which users report the floors of a section as finished, each with one tap and a date. */
export default function GraphicProgressReportPage({ navigation, route }: Props) {
  const { item, title } = route.params;
  const projectId = storage.loadProject();
  // The route carries lists, but only the first type is loaded and reported. A missing list leaves
  // the id undefined.
  const [inspectionTypeId] = item.inspectionTypeId ?? [];
  const [inspectionTypeName] = item.inspectionTypeName ?? [];
  const dispatch = useDispatch<AppDispatch>();
  const { record, error, retry } = useRecord({
    load: async () => groupStageSummaryBySegment(await getStageSummary(projectId, inspectionTypeId)),
    query: [projectId, inspectionTypeId],
    marker: useSelector((state: AppState) => state.moduleDataReducer.data[moduleUpdateKey]),
  });
  // A ref, because the day is only read when the picker opens and needs no render. It starts as
  // today and then keeps the last picked day, even if that report failed.
  const lastDay = useRef(new Date());
  // Marks reported floors as finished until the list has loaded again.
  const [reported, setReported] = useState<Id[]>([]);

  const report = async ({ floorId, floorName, buildingId }: FloorProgressRow, { name }: Building, day: Date) => {
    lastDay.current = day;
    const values = {
      floorId,
      floorName,
      buildingId,
      buildingName: name,
      inspectionTypeId,
      inspectionTypeName,
      finishDate: day.getTime(),
      state: 'FINISHED',
      files: [],
    };
    const isDone = await perform(() => fillStageSummary(projectId, values, `${route.key}-${floorId}`), {
      busy: t('正在执行'),
      done: t('提交成功'),
      failed: t('操作失败！'),
    });
    // After a failure the floor is not marked and no reload is asked for.
    if (!isDone) return;
    // Built from the previous state, because this closure may hold an older list by the time the
    // request ends.
    setReported((before) => [...before, floorId]);
    // This also reloads the list of this page.
    dispatch(moduleDataChanged());
  };
  const segment = record?.find(({ id }) => sameId(id, item.segmentId));
  // The lock is set on copies, so the loaded record stays as it came. An unknown section leaves
  // this undefined, and the page then shows no buildings.
  const buildings = segment?.children.map((building) => ({
    ...building,
    floors: building.floors.map((floor) => (reported.includes(floor.floorId) ? { ...floor, lock: true } : floor)),
  }));
  return (
    <Page navigation={navigation} title={title ?? t('进度填报')}>
      {record ? (
        <FloorColumns
          buildings={buildings ?? []}
          onPress={(floor, building) =>
            openDatePicker({
              title: [building.name, floor.floorName, inspectionTypeName].filter(Boolean).join(' '),
              value: lastDay.current,
              max: new Date(),
              onPick: (day) => void report(floor, building, day),
            })
          }
        />
      ) : (
        <PendingView error={error} onRetry={retry} />
      )}
    </Page>
  );
}
