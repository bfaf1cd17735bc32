import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type AppThunk, moduleResetAction } from '#/core/state';
import { Toast } from '#/widgets/overlay/Toast';
import { chartTypesOf, type StatisticsType } from './charts/charts';
import { getSupporters, loadChart } from './charts/loadChart';
import { recordIn, STATISTICS, slices, statisticsLoaded } from './state';

/** The latest request for each chart and for the firms. Older replies can arrive later and are ignored. */
const newest = new Map<string, object>();

/** Resolves to whether the chart was loaded, or to undefined if a newer load has replaced this one. */
export const loadSingleStatisticsData =
  (
    type: StatisticsType,
    startDate: string,
    endDate: string,
    inspectionType: string | undefined,
    chartType: string,
    constructionCompanyId?: Id | null,
  ): AppThunk<Promise<boolean | undefined>> =>
  async (dispatch) => {
    const load = {};
    newest.set(chartType, load);
    const { success, data } = await loadChart(
      type,
      startDate,
      endDate,
      inspectionType,
      chartType,
      constructionCompanyId,
    );
    if (newest.get(chartType) !== load) return undefined;
    if (success) dispatch(statisticsLoaded(type, { [chartType]: data }));
    else Toast.fail(t(data));
    return success;
  };

/** Loads all charts of a tab, each with its chosen firm. Resolves to whether any was loaded, or as for a single one. */
export const loadAllStatisticsData =
  (
    type: StatisticsType,
    startDate: string,
    endDate: string,
    inspectionType?: string,
  ): AppThunk<Promise<boolean | undefined>> =>
  async (dispatch, getState) => {
    const shown = getState().statisticsRoot[slices[type]];
    const loads = chartTypesOf(type).map((chartType) => {
      const firm = recordIn(shown, chartType)?.constructionCompanyId;
      return dispatch(loadSingleStatisticsData(type, startDate, endDate, inspectionType, chartType, firm));
    });
    const wanted = (await Promise.all(loads)).filter((isLoaded) => isLoaded !== undefined);
    return wanted.length ? wanted.some(Boolean) : undefined;
  };

/** Loads the firms to choose from, unless they are loaded already. */
export const loadSupporters =
  (type: StatisticsType): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (getState().statisticsRoot[slices[type]].supporters) return;
    const load = {};
    newest.set(`${type} firms`, load);
    const { success, data } = await getSupporters();
    if (newest.get(`${type} firms`) !== load) return;
    if (success) dispatch(statisticsLoaded(type, { supporters: data }));
    else Toast.fail(t(data));
  };

/** Clears the charts and ignores pending replies, so that the next visit starts anew. */
export const closeStatistics = (): AppThunk => (dispatch) => {
  newest.clear();
  dispatch(moduleResetAction(STATISTICS));
};
