import { useSelector } from 'react-redux';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { type AppState, type AppThunk, updateModuleData, updateModuleDataError } from '#/core/state';
import { perform } from '#/records';
import { beginLoad } from '#/services/moduleData/loads';
import {
  groupFloors,
  type ProgressFloor,
  type ProgressSegment,
  statisticImageProgress,
  statisticImageProgressCompleted,
} from '#/services/statistics/imageProgress';
import type { Section } from '#/widgets/lists/sections';

/** Where the pages find the project's floors. */
const moduleKey = 'ProjectImageProgressAction';

type Sections = Section<ProgressSegment>[];

const toSections = (segments: ProgressSegment[]): Sections =>
  segments.length ? [{ key: 'groups', data: segments }] : [];

const segmentsIn = (sections: unknown): ProgressSegment[] => (sections as Sections | undefined)?.[0]?.data ?? [];

export const fetchData = (): AppThunk<Promise<void>> => async (dispatch) => {
  const projectId = storage.loadProject();
  const isCurrent = dispatch(beginLoad(moduleKey, projectId));
  try {
    const segments = await statisticImageProgress({ projectId });
    if (isCurrent()) dispatch(updateModuleData(moduleKey, toSections(segments)));
  } catch (error) {
    if (isCurrent()) dispatch(updateModuleDataError(moduleKey, { error }));
  }
};

/** Reports that a floor stands. The floors may have been loaded anew meanwhile, so the answer goes to those of now. */
export const reportFloor =
  ({ floorId, buildingId }: ProgressFloor): AppThunk<Promise<boolean>> =>
  (dispatch, getState) =>
    perform(
      async () => {
        const props = { floorId, buildingId };
        const { completed, createTime } = await statisticImageProgressCompleted({
          props,
          projectId: storage.loadProject(),
        });
        const floors = segmentsIn(getState().moduleDataReducer.data[moduleKey])
          .flatMap(({ children }) => children)
          .flatMap(({ children }) => children)
          .map((floor) => (sameId(floor.floorId, floorId) ? { ...floor, completed, createTime } : floor));
        dispatch(updateModuleData(moduleKey, toSections(groupFloors(floors))));
      },
      { busy: t('正在执行...'), failed: t('操作失败！') },
    );

/** The floors as they were loaded last. */
export function useFloors() {
  const { data, error, isLoading } = useSelector((state: AppState) => state.moduleDataReducer);
  // A change of project leaves an empty record in their place.
  const kept = data[moduleKey];
  const sections = Array.isArray(kept) ? (kept as Sections) : undefined;
  return {
    sections,
    segments: segmentsIn(sections),
    error: error[moduleKey],
    isLoading: !!isLoading[moduleKey] || (!sections && !error[moduleKey]),
  };
}
