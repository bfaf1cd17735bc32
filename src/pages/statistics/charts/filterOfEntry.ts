/*
 * Builds the bill filter behind one chart entry from the loaded record and the entry's label. The
 * record supplies the days, the type of bill and the chart type, while the chart's own `billsOf`
 * can replace the days to fit the label.
 */
import { TYPE_CODE_QUALITY_ACCEPTANCE, TYPE_CODE_QUALITY_INSPECTION } from '#/core/constants';
import { addDay, formatDate } from '#/core/date';
import type { Id } from '#/core/ids';
import type { BillFilter } from '#/services/bills';
import { charts, type StatisticsChartRecord } from './charts';

const types: string[] = [TYPE_CODE_QUALITY_INSPECTION, TYPE_CODE_QUALITY_ACCEPTANCE];

/** The filter for exactly the bills that an entry of a chart counts. `label` names the entry. */
export function filterOfEntry(record: StatisticsChartRecord, label: string, constructionCompanyId?: Id): BillFilter {
  const { chartType, statisticsType, inspectionType = '' } = record;
  // A `chartType` of 'qualityAbc' with 'quality' (7 characters) leaves 'Abc', which goes out as
  // 'abc'.
  const name = chartType.slice(statisticsType.length);
  const day = (time?: number) => formatDate(time, 'yyyy-MM-dd');
  // The spread comes last so that dates from `billsOf` win over those of the record.
  const range = { startDate: day(record.startDate), endDate: day(record.endDate), ...charts[chartType].billsOf(label) };
  // `addDay` runs after the merge, so it also moves an end date that came from `billsOf`.
  return {
    ...range,
    endDate: addDay(range.endDate),
    inspectionTypes: types.includes(inspectionType) ? [inspectionType] : types,
    constructionCompanyId,
    statsType: name.charAt(0).toLowerCase() + name.slice(1),
  };
}
