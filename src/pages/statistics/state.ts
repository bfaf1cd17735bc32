/*
 * Keeps the charts of the quality and safety tabs in two slices made by the same reducer. An
 * action carries its tab, so it changes only the slice of that tab. Records stay JSON text in the
 * store and are parsed when read.
 */
import type { UnknownAction } from 'redux';
import { combine } from '#/core/state';
import type { getSupporters } from '#/services/projects';
import type { StatisticsChartRecord, StatisticsType } from './charts/charts';

/** The charts of one tab: the JSON text of each record by its type of chart, and the firms to choose from. */
type ChartsState = { supporters?: Awaited<ReturnType<typeof getSupporters>> } & { [chartType: string]: unknown };

export const STATISTICS = 'statistics';

export const statisticsLoaded = (statisticsType: StatisticsType, values: ChartsState) => ({
  type: 'STATISTICS_LOADED',
  statisticsType,
  values,
});

/**
 * The new values are merged into the old ones, so loading a single chart keeps the other charts
 * and the firms.
 */
const chartsOf =
  (type: StatisticsType) =>
  (state: ChartsState = {}, action: UnknownAction): ChartsState =>
    action.type === 'STATISTICS_LOADED' && action.statisticsType === type
      ? { ...state, ...(action.values as ChartsState) }
      : state;

export const slices = { quality: 'qualityStatistics', safety: 'safetyStatistics' } as const;

/**
 * Gives undefined for a chart that is not loaded. Each call parses the text again, so callers get
 * separate objects.
 */
export function recordIn(charts: ChartsState, chartType: string): StatisticsChartRecord | undefined {
  const text = charts[chartType];
  return typeof text === 'string' ? JSON.parse(text) : undefined;
}

export const statisticsRoot = combine(
  { qualityStatistics: chartsOf('quality'), safetyStatistics: chartsOf('safety') },
  STATISTICS,
);

declare module '#/core/state/types' {
  interface AppState {
    statisticsRoot: { qualityStatistics: ChartsState; safetyStatistics: ChartsState };
  }
}
