import { useNavigation } from '@react-navigation/native';
import { useDispatch, useSelector } from 'react-redux';
import { QC_STATE_FILTER } from '#/core/constants';
import { formatDate } from '#/core/date';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import type { AppDispatch, AppState } from '#/core/state';
import { withLoadingToast } from '#/rights/messages/openPage';
import { loadModuleRights } from '#/rights/pageRights';
import { loadSingleStatisticsData } from './actions';
import type { StatisticsType } from './charts/charts';
import { filterOfEntry } from './charts/filterOfEntry';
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

/** The charts of one tab, and the handlers for the requests of their page. */
export function useCharts(type: StatisticsType, navigation: Navigator) {
  const charts = useSelector((state: AppState) => state.statisticsRoot[slices[type]]);
  const dispatch = useDispatch<AppDispatch>();

  const { isFocused } = useNavigation();
  /** Opens a page, unless the tap was the second half of a double tap, or the user has left the charts meanwhile. */
  const open: typeof storage.pushNext = (...page) => {
    if (isFocused()) storage.pushNext(...page);
  };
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
    // If the request failed, restore the previous chart, because the page already shows the name of the new firm.
    return isLoaded === false ? callOf('setStatisticsData', JSON.stringify(record)) : undefined;
  };
  const jumpToList = async ({ chartType, constructionCompanyId, data }: Chosen & { data: string }) => {
    const record = find(chartType);
    if (!record) return;
    // The buttons of the bills depend on these rights, which may not be loaded yet.
    await withLoadingToast(() => loadModuleRights(modules[type])).catch((error) =>
      logError('rights on the bills of a chart', error),
    );
    const bills = { filter: filterOfEntry(record, data, constructionCompanyId), qcState: QC_STATE_FILTER };
    if (type === 'quality') open(navigation, 'QualitySinglePage', { item: bills });
    else open(navigation, 'SafetyMainPage', { lurkingPerilItem: bills });
    return callOf('setHideTip', "''");
  };

  /** The script that passes a chart to the page. */
  const callFor = (chartType: string) => {
    const record = charts[chartType];
    return typeof record === 'string' ? { [chartType]: callOf('setStatisticsData', record) } : {};
  };
  const supporters = charts.supporters && {
    supporters: callOf('setSupporters', JSON.stringify(charts.supporters)),
  };
  return { callFor, supporters, open, answers: { filterByCompany, jumpToList, shareChart: share } };
}
