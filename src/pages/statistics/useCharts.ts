import { useDispatch, useSelector } from 'react-redux';
import { QC_STATE_FILTER } from '#/core/constants';
import { formatDate } from '#/core/date';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import type { AppDispatch, AppState } from '#/core/state';
import { loadModuleRights } from '#/rights/pageRights';
import { loadSingleStatisticsData } from './actions';
import { billsBehind } from './charts/billsBehind';
import type { StatisticsType } from './charts/chartTypes';
import { callOf } from './charts/PageOfCharts';
import { share } from './share/share';
import { recordIn, slices } from './state';

interface Chosen {
  chartType: string;
  constructionCompanyId: Id;
}

const modules = {
  quality: 'Tellan_Integration_Quality_Manage_For_Mobile',
  safety: 'Tellan_Integration_Safety_Manage_For_Mobile',
};

const day = (time?: number) => formatDate(time, 'yyyy-MM-dd');

/** The charts of one tab, and what their page asks the client for. */
export function useCharts(type: StatisticsType, navigation: Navigator) {
  const charts = useSelector((state: AppState) => state.statisticsRoot[slices[type]]);
  const dispatch = useDispatch<AppDispatch>();

  const find = (chartType: string) => {
    const record = recordIn(charts, chartType);
    if (!record) console.log('图表类型错误', chartType);
    return record;
  };
  const filterByCompany = async ({ chartType, constructionCompanyId }: Chosen) => {
    const record = find(chartType);
    if (!record) return;
    const { startDate, endDate, inspectionType } = record;
    const range = [day(startDate), day(endDate), inspectionType] as const;
    const isLoaded = await dispatch(loadSingleStatisticsData(type, ...range, chartType, constructionCompanyId));
    // The page names the firm already whose numbers have not come.
    return isLoaded ? undefined : callOf('setStatisticsData', JSON.stringify(record));
  };
  const jumpToList = async ({ chartType, constructionCompanyId, data }: Chosen & { data: string }) => {
    const record = find(chartType);
    if (!record) return;
    // Their buttons ask for these; nobody may have opened the module yet.
    await loadModuleRights(modules[type]).catch((error) => logError('rights on the bills of a chart', error));
    const bills = { filter: billsBehind(record, data, constructionCompanyId), qcState: QC_STATE_FILTER };
    if (type === 'quality') storage.pushNext(navigation, 'QualitySinglePage', { item: bills });
    else storage.pushNext(navigation, 'SafetyMainPage', { lurkingPerilItem: bills });
    return callOf('setHideTip', "''");
  };

  /** What the page has to be told of a chart. */
  const callFor = (chartType: string) => {
    const record = charts[chartType];
    return typeof record === 'string' ? { [chartType]: callOf('setStatisticsData', record) } : {};
  };
  const supporters = charts.supporters && {
    supporters: callOf('setSupporters', JSON.stringify(charts.supporters)),
  };
  return { callFor, supporters, answers: { filterByCompany, jumpToList, shareChart: share } };
}
