/*
 * Translates a tapped chart entry into a filter for the list of bills. The chart's name without
 * its tab prefix selects a narrowing, which turns the entry's label into states, levels, hazard
 * types or a day. That is laid over the date range of the record, and the inspection types and the
 * firm are added.
 */
import {
  QC_STATE_ACCEPTED,
  QC_STATE_REVIEWED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
  TYPE_CODE_QUALITY_ACCEPTANCE,
  TYPE_CODE_QUALITY_INSPECTION,
} from '#/core/constants';
import { addDay, formatDate } from '#/core/date';
import type { Id } from '#/core/ids';
import type { BillFilter } from '#/services/bills';
import type { StatisticsChartRecord } from './chartTypes';

const problems = [QC_STATE_UNRECTIFIED, QC_STATE_UNREVIEWED, QC_STATE_REVIEWED];
const types: string[] = [TYPE_CODE_QUALITY_INSPECTION, TYPE_CODE_QUALITY_ACCEPTANCE];

/**
 * The keys are compared with the labels of the entries, so they must match them character for
 * character and must not be translated.
 */
const states: Record<string, string> = {
  待整改: QC_STATE_UNRECTIFIED,
  待复查: QC_STATE_UNREVIEWED,
  已关闭: QC_STATE_REVIEWED,
  已验收: QC_STATE_ACCEPTED,
};
const levels: Record<string, string> = { 一般: 'GENERAL', 较大: 'LARGER', 重大: 'MAJOR' };
const hazards: Record<string, string> = {
  安全操作: 'Tellan_Safety_Type_Safe_Operation',
  特种作业: 'Tellan_Safety_Type_Special_Working',
  支撑体系: 'Tellan_Safety_Type_Support_System',
  临时用电: 'Tellan_Safety_Type_Temporary_Electricity',
  现场防护: 'Tellan_Safety_Type_Site_Protection',
};

/**
 * An unknown label gives an empty list, not a list holding undefined.
 */
const codeIn = (codes: Record<string, string>, label: string): string[] => {
  const code = codes[label];
  return code ? [code] : [];
};

/** The filter for the bills of each chart, by the end of its name. */
const narrowings: [chart: string, filterOf: (label: string) => BillFilter][] = [
  ['Trend', (day) => ({ qcState: problems, startDate: day, endDate: day })],
  ['StatusDistribution', (label) => ({ qcState: codeIn(states, label) })],
  ['LevelDistribution', (label) => ({ qcState: [], flawLevels: codeIn(levels, label) })],
  ['PerilDistribution', (label) => ({ qcState: [], lurkingPerilTypes: codeIn(hazards, label) })],
  ['CompanyDistribution', (label) => ({ qcState: label === '待整改' ? [QC_STATE_UNRECTIFIED] : problems })],
  ['RateDistribution', () => ({ qcState: problems })],
];

/** The filter for exactly the bills that an entry of a chart counts. `label` names the entry. */
export function billsBehind(record: StatisticsChartRecord, label: string, constructionCompanyId?: Id): BillFilter {
  const { chartType, statisticsType, inspectionType = '' } = record;
  // For `qualityFlawTrend` this leaves FlawTrend, which ends with Trend and is sent as flawTrend
  // in `statsType`.
  const name = chartType.slice(statisticsType.length);
  const narrowing = narrowings.find(([end]) => name.endsWith(end))?.[1](label);
  const day = (time?: number) => formatDate(time, 'yyyy-MM-dd');
  // The narrowing comes last, so the single day of a trend entry replaces the range of the record.
  // `addDay` is applied afterwards and so moves the end in both cases. A name that matches no
  // ending adds nothing here.
  const range = { startDate: day(record.startDate), endDate: day(record.endDate), ...narrowing };
  return {
    ...range,
    endDate: addDay(range.endDate),
    inspectionTypes: types.includes(inspectionType) ? [inspectionType] : types,
    constructionCompanyId,
    statsType: name.charAt(0).toLowerCase() + name.slice(1),
  };
}
