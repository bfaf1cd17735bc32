import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { useDispatch } from 'react-redux';
import { StatisticsHelper } from '#/bridge/StatisticsHelper';
import { getDay } from '#/core/date';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { useNetworkReturns } from '#/platform/useReconnects';
import { FailedView } from '#/widgets/lists/FailedView';
import { loadAllStatisticsData, loadSupporters } from './actions';
import { chartTypesOf, type StatisticsType } from './charts/charts';
import { PageOfCharts } from './charts/PageOfCharts';
import { StatisticsFilterBar } from './filters/StatisticsFilterBar';
import { useCharts } from './useCharts';

interface Props {
  type: StatisticsType;
  navigation: Navigator;
}

interface FullScreen {
  landscape: boolean;
  chartType: string;
  statisticsType: StatisticsType;
}

const start = StatisticsHelper.getLoaderInjectedJS();

/** The charts of one tab, with the filters that apply to all of them. */
export function ChartsView({ type, navigation }: Props) {
  const dispatch = useDispatch<AppDispatch>();
  const { callFor, supporters, open, answers } = useCharts(type, navigation);
  const [range, setRange] = useState<[startDate: string, endDate: string, inspectionType?: string]>(() => [
    getDay(-6),
    getDay(),
  ]);
  const [isFailed, setFailed] = useState(false);
  const load = useCallback(async () => {
    setFailed(false);
    void dispatch(loadSupporters(type));
    const isLoaded = await dispatch(loadAllStatisticsData(type, ...range));
    if (isLoaded !== undefined) setFailed(!isLoaded);
  }, [dispatch, type, range]);
  const returns = useNetworkReturns();
  // Load again on each visit, because the user may have worked on the counted bills. Charts that could not be loaded
  // still show the previous days, so load them again when the network is back.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the last one only triggers a reload
  useFocusEffect(useCallback(() => void load(), [load, returns]));

  const charts = Object.assign({}, ...chartTypesOf(type).map(callFor));
  const fullScreen = ({ landscape, chartType, statisticsType }: FullScreen) =>
    open(navigation, 'StatisticsFullscreenPage', { landscape, fullscreenChartType: chartType, statisticsType });
  return (
    <StatisticsFilterBar statisticsType={type} onFilterChange={(...chosen) => setRange(chosen)}>
      {isFailed && !Object.keys(charts).length ? (
        <FailedView error={null} onRetry={() => void load()} />
      ) : (
        <PageOfCharts
          source={StatisticsHelper.loadStatisticsSource()}
          label={t('统计图表')}
          start={start}
          calls={{ ...supporters, ...charts }}
          handlers={{ ...answers, fullScreen }}
        />
      )}
    </StatisticsFilterBar>
  );
}
