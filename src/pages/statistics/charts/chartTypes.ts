import type { Id } from '#/core/ids';

export type StatisticsType = 'quality' | 'safety';

/** The types of charts, in the order in which they are shown. The page that draws them uses the same names. */
export const CHART_QUALITY_TPYE = {
  QUALITY_FLAW_TREND: 'qualityFlawTrend',
  QUALITY_FLAW_STATUS_DISTRIBUTION: 'qualityFlawStatusDistribution',
  QUALITY_FLAW_LEVEL_DISTRIBUTION: 'qualityFlawLevelDistribution',
  QUALITY_CONSTRUCTION_COMPANY_DISTRIBUTION: 'qualityConstructionCompanyDistribution',
  QUALITY_TIMELY_COMPLETION_RATE_DISTRIBUTION: 'qualityTimelyCompletionRateDistribution',
} as const;

export const CHART_SAFETY_TPYE = {
  SAFETY_LURKING_PERIL_TREND: 'safetyLurkingPerilTrend',
  SAFETY_LURKING_PERIL_STATUS_DISTRIBUTION: 'safetyLurkingPerilStatusDistribution',
  SAFETY_LURKING_PERIL_DISTRIBUTION: 'safetyLurkingPerilDistribution',
  SAFETY_CONSTRUCTION_COMPANY_DISTRIBUTION: 'safetyConstructionCompanyDistribution',
  SAFETY_TIMELY_COMPLETION_RATE_DISTRIBUTION: 'safetyTimelyCompletionRateDistribution',
} as const;

/** An entry of a chart, as the server counts it. */
export interface ChartEntry {
  /** Id of the firm. */
  id?: Id;
  name: string;
  count: number;
  /** In the chart of firms: the number that still has to be rectified. */
  unrectified?: number;
  /** In the chart of rates: the number that was rectified in time. */
  timely?: number;
}

/** The data of a chart that the client stores and passes to the page. */
export interface StatisticsChartRecord {
  chartType: string;
  statisticsType: StatisticsType;
  /** Only for charts that can be filtered by firm. */
  constructionCompanyId?: Id | null;
  inspectionType?: string;
  startDate?: number;
  endDate?: number;
  data: ChartEntry[];
}
