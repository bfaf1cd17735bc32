/*
 * Holds the chosen filter and passes the results to a web page as script calls. A change in the
 * filter bar replaces the filter, which is the query of two independent loads, one for the figures
 * and one for the charts. Each adds its call once it has a record, so one can appear before the
 * other. Versions are fetched per design phase and kept for the filter bar.
 */
import { useState } from 'react';
import { StatisticsHelper } from '#/bridge/StatisticsHelper';
import { getDay } from '#/core/date';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import {
  type BimStatisticsFilter,
  type DesignVersion,
  getVersionListByDesignPhaseCode,
  loadDesignPhaseDict,
} from '#/services/statistics/bimStatistics';
import { useRecord } from '#/widgets/lists/useRecord';
import { callOf, PageOfCharts } from '../charts/PageOfCharts';
import { DesignStatisticsFilterBar, PHASE_ALL, VERSION_ALL } from '../filters/DesignStatisticsFilterBar';
import { loadBoardsData, loadChartData } from './boardData';

const start = StatisticsHelper.getLoaderInjectedJS();

/**
 * Only the first code is compared, so the entry for all must come first in the list. An empty list
 * also means no restriction.
 */
const isReal = (codes: string[], all: string) => codes.length > 0 && codes[0] !== all;

/** The project's design in figures: its files, markups, changes and questions. */
export default function DesignStatisticsBoardView() {
  // Six days back plus today makes seven days. The function form computes the dates only on the
  // first render.
  const [filter, setFilter] = useState<BimStatisticsFilter>(() => ({ startDate: getDay(-6), endDate: getDay() }));
  const [versions, setVersions] = useState<Record<string, DesignVersion[]>>({});
  const { record: phases = [] } = useRecord({ load: loadDesignPhaseDict, query: null });
  const { record: figures } = useRecord({ load: loadBoardsData, query: filter });
  const { record: charts } = useRecord({ load: loadChartData, query: filter });

  const loadVersions = async (phase: string) => {
    // An empty list is truthy, so a phase without versions is not requested again. A failed
    // request stores nothing, so choosing the phase again retries it.
    if (versions[phase]) return;
    try {
      const found = await getVersionListByDesignPhaseCode([phase]);
      // Builds on the latest state, because another phase's versions may have arrived during the
      // wait.
      setVersions((before) => ({ ...before, [phase]: found }));
    } catch (error) {
      // The user can still choose all versions together.
      logError('versions of a design phase', error);
    }
  };
  const change = (phaseCodes: string[], versionSources: string[], startDate: string, endDate: string) => {
    const [phase = ''] = phaseCodes;
    const hasPhase = isReal(phaseCodes, PHASE_ALL);
    // Codes that mean all are left out of the filter altogether. Choosing all phases and all
    // versions leaves just the two dates.
    setFilter({
      startDate,
      endDate,
      ...(hasPhase && { designPhaseCodes: phaseCodes }),
      ...(isReal(versionSources, VERSION_ALL) && { versionSources }),
    });
    if (hasPhase) void loadVersions(phase);
  };
  return (
    <DesignStatisticsFilterBar designPhaseCodes={phases} versions={versions} onFilterChange={change}>
      <PageOfCharts
        source={StatisticsHelper.loadStatistics2Source()}
        label={t('统计图表')}
        start={start}
        calls={{
          ...(figures && { figures: callOf('setBoardsData', JSON.stringify(figures)) }),
          ...(charts && { charts: callOf('setStatisticsData', JSON.stringify(charts)) }),
        }}
      />
    </DesignStatisticsFilterBar>
  );
}
