import { DateUtil } from '#/core/date';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { StatsQuery } from '#/services/bills';
import * as projects from '#/services/projects';
import * as quality from '#/services/quality';
import * as safety from '#/services/safety';
import { type JsonReply, requireList } from '#/transport/request';
import {
  CHART_QUALITY_TPYE,
  CHART_SAFETY_TPYE,
  type ChartEntry,
  type StatisticsChartRecord,
  type StatisticsType,
} from './chartTypes';

interface Chart {
  load: (values: StatsQuery) => Promise<{ data: unknown } | undefined>;
  /** The chart can be filtered by firm. */
  ofOneFirm: boolean;
  failure: string;
}

const chart = (load: Chart['load'], failure: string, ofOneFirm = false): Chart => ({ load, failure, ofOneFirm });

const charts: Record<StatisticsType, Record<string, Chart>> = {
  quality: {
    [CHART_QUALITY_TPYE.QUALITY_FLAW_TREND]: chart(quality.getQualityFlawTrend, '获取问题趋势失败', true),
    [CHART_QUALITY_TPYE.QUALITY_FLAW_STATUS_DISTRIBUTION]: chart(
      quality.getQualityFlawStatusDistribution,
      '获取问题状态分布图失败',
      true,
    ),
    [CHART_QUALITY_TPYE.QUALITY_FLAW_LEVEL_DISTRIBUTION]: chart(
      quality.getQualityFlawLevelDistribution,
      '获取问题等级分布图失败',
      true,
    ),
    [CHART_QUALITY_TPYE.QUALITY_CONSTRUCTION_COMPANY_DISTRIBUTION]: chart(
      quality.getQualityConstructionCompanyDistribution,
      '获取责任单位分布图失败',
    ),
    [CHART_QUALITY_TPYE.QUALITY_TIMELY_COMPLETION_RATE_DISTRIBUTION]: chart(
      quality.getQualityTimelyCompletionRateDistribution,
      '获取问题按时整改完成率失败',
    ),
  },
  safety: {
    [CHART_SAFETY_TPYE.SAFETY_LURKING_PERIL_TREND]: chart(safety.getSafetyLurkingPerilTrend, '获取问题趋势失败', true),
    [CHART_SAFETY_TPYE.SAFETY_LURKING_PERIL_STATUS_DISTRIBUTION]: chart(
      safety.getSafetyLurkingPerilStatusDistribution,
      '获取问题状态分布图失败',
      true,
    ),
    [CHART_SAFETY_TPYE.SAFETY_LURKING_PERIL_DISTRIBUTION]: chart(
      safety.getSafetyLurkingPerilTypeDistribution,
      '获取问题等级分布图失败',
      true,
    ),
    [CHART_SAFETY_TPYE.SAFETY_CONSTRUCTION_COMPANY_DISTRIBUTION]: chart(
      safety.getSafetyConstructionCompanyDistribution,
      '获取责任单位分布图失败',
    ),
    [CHART_SAFETY_TPYE.SAFETY_TIMELY_COMPLETION_RATE_DISTRIBUTION]: chart(
      safety.getSafetyTimelyCompletionRateDistribution,
      '获取问题按时整改完成率失败',
    ),
  },
};

export const chartTypesOf = (type: StatisticsType): string[] => Object.keys(charts[type]);

interface ChartLoadResult {
  success: boolean;
  /** The record as JSON text, or the error message. */
  data: string;
  chartType?: string;
}

const loadChart =
  (statisticsType: StatisticsType) =>
  async (
    startDate: string,
    endDate: string,
    inspectionType: string | undefined,
    chartType: string,
    constructionCompanyId?: Id | null,
  ): Promise<ChartLoadResult> => {
    const found = charts[statisticsType][chartType];
    if (!found) return { success: false, data: '图表类型设置错误' };
    const { load, ofOneFirm, failure } = found;
    try {
      const range = { startDate, endDate, inspectionType };
      const reply = await load(
        ofOneFirm ? { ...range, constructionCompanyId: constructionCompanyId ?? undefined } : range,
      );
      const record: StatisticsChartRecord = {
        chartType,
        statisticsType,
        ...(ofOneFirm && { constructionCompanyId }),
        inspectionType,
        startDate: DateUtil.getTime(startDate),
        endDate: DateUtil.getTime(endDate),
        data: requireList(reply as JsonReply<ChartEntry[]>).map(({ name, count = 0, ...entry }) => ({
          ...entry,
          name: name || t('未填写'),
          count,
        })),
      };
      return { success: true, data: JSON.stringify(record), chartType };
    } catch (error) {
      logError(`chart ${chartType}`, error);
      return { success: false, data: failure };
    }
  };

export const loadSingleQualityChartData = loadChart('quality');
export const loadSingleSafetyChartData = loadChart('safety');

/** The construction firms by which charts can be filtered. */
export const getSupporters = async () => {
  try {
    return { success: true, data: await projects.getSupporters(storage.loadProject()) } as const;
  } catch (error) {
    logError('firms of the statistics', error);
    return { success: false, data: '获取责任单位失败' } as const;
  }
};
