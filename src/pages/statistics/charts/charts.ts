import {
  QC_STATE_ACCEPTED,
  QC_STATE_REVIEWED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
} from '#/core/constants/billStates';
import type { Id } from '#/core/ids';
import type { BillFilter, BillRequests } from '#/services/bills';

export type StatisticsType = 'quality' | 'safety';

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
  chartType: ChartName;
  statisticsType: StatisticsType;
  /** Only for charts that can be filtered by firm. */
  constructionCompanyId?: Id | null;
  inspectionType?: string;
  startDate?: number;
  endDate?: number;
  data: ChartEntry[];
}

type Requests = typeof import('#/services/quality/api') & typeof import('#/services/safety/api');

/** Requests that count the bills of a project. */
type CountingRequest = {
  [Name in keyof Requests]: Requests[Name] extends ReturnType<BillRequests['stats']> ? Name : never;
}[keyof Requests];

interface Chart {
  title: string;
  /** How `viewers/charts/looks.ts` draws the entries. */
  look: 'days' | 'shares' | 'counts' | 'firms' | 'rates';
  /** The request that counts the entries. Only its name, because the page that draws the charts sends none. */
  request: CountingRequest;
  failure: string;
  /** The chart can be filtered by firm. */
  ofOneFirm: boolean;
  /** The filter for the bills that an entry counts. */
  billsOf: (name: string) => BillFilter;
}

const problems = [QC_STATE_UNRECTIFIED, QC_STATE_UNREVIEWED, QC_STATE_REVIEWED];

/** The code for a name, as a list. Without a code there is no filter. */
const codeIn = (codes: Record<string, string>, name: string): string[] => {
  const code = codes[name];
  return code ? [code] : [];
};

const trend = {
  title: '问题趋势',
  look: 'days',
  failure: '获取问题趋势失败',
  ofOneFirm: true,
  billsOf: (day) => ({ qcState: problems, startDate: day, endDate: day }),
} satisfies Partial<Chart>;

const states = {
  title: '问题状态分布',
  look: 'shares',
  failure: '获取问题状态分布图失败',
  ofOneFirm: true,
  billsOf: (name) => ({
    qcState: codeIn(
      {
        待整改: QC_STATE_UNRECTIFIED,
        待复查: QC_STATE_UNREVIEWED,
        已关闭: QC_STATE_REVIEWED,
        已验收: QC_STATE_ACCEPTED,
      },
      name,
    ),
  }),
} satisfies Partial<Chart>;

const firms = {
  title: '责任单位分布',
  look: 'firms',
  failure: '获取责任单位分布图失败',
  ofOneFirm: false,
  billsOf: (name) => ({ qcState: name === '待整改' ? [QC_STATE_UNRECTIFIED] : problems }),
} satisfies Partial<Chart>;

const rates = {
  title: '按时整改完成率',
  look: 'rates',
  failure: '获取问题按时整改完成率失败',
  ofOneFirm: false,
  billsOf: () => ({ qcState: problems }),
} satisfies Partial<Chart>;

/**
 * All charts by the names under which the client stores them, in the order in which they are shown. A name begins with
 * the tab, and the rest tells the server which bills to list behind the chart.
 */
export const charts = {
  qualityFlawTrend: { ...trend, request: 'getQualityFlawTrend' },
  qualityFlawStatusDistribution: { ...states, request: 'getQualityFlawStatusDistribution' },
  qualityFlawLevelDistribution: {
    title: '问题等级分布',
    look: 'shares',
    request: 'getQualityFlawLevelDistribution',
    failure: '获取问题等级分布图失败',
    ofOneFirm: true,
    billsOf: (name) => ({ qcState: [], flawLevels: codeIn({ 一般: 'GENERAL', 较大: 'LARGER', 重大: 'MAJOR' }, name) }),
  },
  qualityConstructionCompanyDistribution: { ...firms, request: 'getQualityConstructionCompanyDistribution' },
  qualityTimelyCompletionRateDistribution: { ...rates, request: 'getQualityTimelyCompletionRateDistribution' },

  safetyLurkingPerilTrend: { ...trend, request: 'getSafetyLurkingPerilTrend' },
  safetyLurkingPerilStatusDistribution: { ...states, request: 'getSafetyLurkingPerilStatusDistribution' },
  safetyLurkingPerilDistribution: {
    title: '隐患类型分布',
    look: 'counts',
    request: 'getSafetyLurkingPerilTypeDistribution',
    failure: '获取问题等级分布图失败',
    ofOneFirm: true,
    billsOf: (name) => ({
      qcState: [],
      lurkingPerilTypes: codeIn(
        {
          安全操作: 'Tellan_Safety_Type_Safe_Operation',
          特种作业: 'Tellan_Safety_Type_Special_Working',
          支撑体系: 'Tellan_Safety_Type_Support_System',
          临时用电: 'Tellan_Safety_Type_Temporary_Electricity',
          现场防护: 'Tellan_Safety_Type_Site_Protection',
        },
        name,
      ),
    }),
  },
  safetyConstructionCompanyDistribution: { ...firms, request: 'getSafetyConstructionCompanyDistribution' },
  safetyTimelyCompletionRateDistribution: { ...rates, request: 'getSafetyTimelyCompletionRateDistribution' },
} satisfies Partial<Record<`${StatisticsType}${string}`, Chart>>;

type ChartName = keyof typeof charts;

export const chartTypesOf = (type: StatisticsType): ChartName[] =>
  (Object.keys(charts) as ChartName[]).filter((name) => name.startsWith(type));
