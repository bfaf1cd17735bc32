/*
 * Loads the progress of the current project's floors into the shared module data of the store, and
 * gives it to the pages through a hook. A load and a report write under the same key and in the
 * same shape: at most one section, whose segments hold the floors two levels down in `children`. A
 * report first waits for the server's reply, then flattens the stored segments to floors, replaces
 * the reported one and groups them again.
 */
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

/** Key under which the pages store the project's floors. */
const moduleKey = 'ProjectImageProgressAction';

type Sections = Section<ProgressSegment>[];

/**
 * Without segments there is no section at all, so the stored value is an empty array rather than a
 * section without rows.
 */
const toSections = (segments: ProgressSegment[]): Sections =>
  segments.length ? [{ key: 'groups', data: segments }] : [];

/**
 * A missing entry and an empty record both lack an element 0, so they give an empty list.
 */
const segmentsIn = (sections: unknown): ProgressSegment[] => (sections as Sections | undefined)?.[0]?.data ?? [];

export const fetchData = (): AppThunk<Promise<void>> => async (dispatch) => {
  const projectId = storage.loadProject();
  // The check is asked again after the request, on success and on failure, so a load that is no
  // longer current writes neither data nor an error.
  const isCurrent = dispatch(beginLoad(moduleKey, projectId));
  try {
    const segments = await statisticImageProgress({ projectId });
    if (isCurrent()) dispatch(updateModuleData(moduleKey, toSections(segments)));
  } catch (error) {
    if (isCurrent()) dispatch(updateModuleDataError(moduleKey, { error }));
  }
};

/**
 * Reports a floor as completed. The floors may have been loaded again in the meantime, so the reply updates the current
 * ones.
 */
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

/** The floors, as they were last loaded. */
export function useFloors() {
  const { data, error, isLoading } = useSelector((state: AppState) => state.moduleDataReducer);
  // A change of project replaces them with an empty record.
  const kept = data[moduleKey];
  // An empty array still counts as loaded. Anything else leaves `sections` undefined, which is
  // reported as loading until there is an error, even before the first request starts.
  const sections = Array.isArray(kept) ? (kept as Sections) : undefined;
  return {
    sections,
    segments: segmentsIn(sections),
    error: error[moduleKey],
    isLoading: !!isLoading[moduleKey] || (!sections && !error[moduleKey]),
  };
}
