import type { Id } from '#/core/ids';

export type StatisticsType = 'quality' | 'safety';

/** What a chart is about; the page that draws them reads the same names. In the order in which the charts stand. */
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

/** One entry of a chart, as the server counts it. */
export interface ChartEntry {
  /** Of a firm. */
  id?: Id;
  name: string;
  count: number;
  /** Still to be rectified, in the chart of firms. */
  unrectified?: number;
  /** Rectified in time, in the chart of rates. */
  timely?: number;
}

/** What the client keeps of one chart, and hands to the page that draws it. */
export interface StatisticsChartRecord {
  chartType: string;
  statisticsType: StatisticsType;
  /** Only of charts that can be narrowed down to one firm. */
  constructionCompanyId?: Id | null;
  inspectionType?: string;
  startDate?: number;
  endDate?: number;
  data: ChartEntry[];
}
