/*
 * Loads one chart and packs it as JSON text together with the filter values it was loaded with.
 * The chart type selects an entry of `charts`, which names the request to send, says whether a
 * firm may narrow it and holds the failure message. Errors are logged and returned as `success:
 * false`, so callers test that flag instead of catching.
 */
import { DateUtil } from '#/core/date';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import * as projects from '#/services/projects';
import * as quality from '#/services/quality/api';
import * as safety from '#/services/safety/api';
import { type JsonReply, requireList } from '#/transport/request';
import { type ChartEntry, charts, chartTypesOf, type StatisticsChartRecord, type StatisticsType } from './charts';

/**
 * A name exported by both services resolves to the one from `safety`, because it is spread last.
 */
const requests = { ...quality, ...safety };

interface ChartLoadResult {
  success: boolean;
  /** The record as JSON text, or the error message. */
  data: string;
}

export const loadChart = async (
  statisticsType: StatisticsType,
  startDate: string,
  endDate: string,
  inspectionType: string | undefined,
  chartType: string,
  constructionCompanyId?: Id | null,
): Promise<ChartLoadResult> => {
  // The lookup narrows a plain string to a chart type and also rejects a type that belongs to the
  // other kind of statistics.
  const known = chartTypesOf(statisticsType).find((one) => one === chartType);
  if (!known) return { success: false, data: '图表类型设置错误' };
  const { request, ofOneFirm, failure } = charts[known];
  try {
    const range = { startDate, endDate, inspectionType };
    const reply: unknown = await requests[request](
      storage.loadProject(),
      ofOneFirm ? { ...range, constructionCompanyId: constructionCompanyId ?? undefined } : range,
    );
    // `JSON.stringify` drops keys that are undefined, so without a type of bill the text has no
    // `inspectionType`. An empty or absent name gets the placeholder text, and an absent count
    // becomes 0.
    const record: StatisticsChartRecord = {
      chartType: known,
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
    return { success: true, data: JSON.stringify(record) };
  } catch (error) {
    logError(`chart ${chartType}`, error);
    return { success: false, data: failure };
  }
};

/** The construction firms by which charts can be filtered. */
export const getSupporters = async () => {
  try {
    return { success: true, data: await projects.getSupporters(storage.loadProject()) } as const;
  } catch (error) {
    logError('firms of the statistics', error);
    return { success: false, data: '获取责任单位失败' } as const;
  }
};
