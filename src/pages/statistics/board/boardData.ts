/*
 * Fetches the design statistics and reshapes them for the page that draws the board.
 * `loadBoardsData` gives the single figures and `loadChartData` the four charts. Both start their
 * requests together and wait for all of them. The helpers `countsOf` and `listOf` catch failures
 * one by one, so a rejected request costs its own part and does not reject the whole load.
 */
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import {
  type BimStatisticsFilter,
  type CodeCount,
  type Efficiency,
  type FinishRatio,
  getStatisticsByLevelAndCloseState,
  getStatisticsBySpecialty,
  getStatisticsBySpecialtyAndFinishState,
  getStatisticsChanges,
  getStatisticsFiles,
  getStatisticsMarkups,
  getStatisticsQuestions,
  getStatisticsQuestionsEfficiencies,
  getStatisticsQuestionsFinishRatios,
  type QuestionGroup,
} from '#/services/statistics/bimStatistics';

type Counts = Record<string, number>;

/** The single figures of the board, by their codes in lower case. */
export interface BoardCounts {
  statisticsFiles: Counts;
  statisticsMarkups: Counts;
  statisticsChanges: Counts;
  statisticsQuestions: Counts;
}

/** If the request fails, only the figures of this group are missing. */
async function countsOf(asked: Promise<{ items?: CodeCount[] } | undefined>, codes: string[]): Promise<Counts> {
  try {
    // A reply without items is not a failure: each code then gets 0. Only a rejected request gives
    // an empty object, which lets the two cases be told apart.
    const { items = [] } = (await asked) ?? {};
    const countOf = (code: string) => items.find((one) => one.code === code)?.count ?? 0;
    // The server's codes are matched as written and lowered only for the result, so WAIT_RESOLVE
    // becomes wait_resolve.
    return Object.fromEntries(codes.map((code) => [code.toLowerCase(), countOf(code)]));
  } catch (error) {
    logError('figures of the design', error);
    return {};
  }
}

export async function loadBoardsData(filter: BimStatisticsFilter): Promise<BoardCounts> {
  const [statisticsFiles, statisticsMarkups, statisticsChanges, statisticsQuestions] = await Promise.all([
    countsOf(getStatisticsFiles(filter), ['MODEL', 'DRAWING']),
    countsOf(getStatisticsMarkups(filter), ['closed', 'unclosed']),
    countsOf(getStatisticsChanges(filter), ['DESIGN_CHANGE']),
    countsOf(getStatisticsQuestions(filter), ['PASSED', 'RESOLVED', 'WAIT_RESOLVE']),
  ]);
  return { statisticsFiles, statisticsMarkups, statisticsChanges, statisticsQuestions };
}

/** Rounds to two decimals, because 0.07 times 100 is slightly more than 7. */
const perHundred = (ratio = 0) => Math.round(ratio * 10_000) / 100;

const bySpecialty = (groups: QuestionGroup[]) =>
  groups.map(({ name = '', count, ratio }) => ({
    axis: count,
    type: name,
    label1: t('{{count}}个  {{ratio}}%', { count, ratio: perHundred(ratio) }),
  }));

/**
 * Makes one row per specialty and state. Groups without states are dropped before numbering, so
 * `specialIndex` has no gaps: if the second of three groups is empty, the others get 0 and 1. A
 * specialty without a ratio counts as 0.
 */
const byFinishState = (groups: QuestionGroup[], ratios: FinishRatio[]) =>
  groups
    .filter(({ subStatistics }) => subStatistics?.length)
    .flatMap(({ code, name = '', subStatistics = [] }, specialIndex) =>
      subStatistics.map((state) => ({
        specialCode: code,
        specialName: name,
        finishRatio: ratios.find(({ specialCode }) => specialCode === code)?.finishRatio ?? 0,
        count: state.count,
        stateCode: state.code,
        specialIndex,
      })),
    );

/**
 * The order matters: the position of a level becomes the number in its `cat` value, from cat0 to
 * cat2.
 */
const levels = [
  { code: 'Tellan_Question_Level_Drawing_III', name: '细微问题' },
  { code: 'Tellan_Question_Level_Model_II', name: '一般问题' },
  { code: 'Tellan_Question_Level_Model_I', name: '严重问题' },
];

const closedOf = ({ subStatistics = [] }: QuestionGroup) =>
  subStatistics.find(({ code }) => code === 'CLOSED')?.count ?? 0;

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

/** The shares of closed and open questions for each level. */
function byLevel(groups: QuestionGroup[]) {
  // The totals cover all groups, even one whose code is not in `levels`.
  const total = sum(groups.map(({ count }) => count));
  const closed = sum(groups.map(closedOf));
  // Each level gives two rows, first the open share as `fix`, then the closed share. With 8
  // questions, 2 of them closed, the first level gets 0.75 and 0.25. A level with no questions
  // gets 0 in both rows, which also avoids dividing by zero.
  const catData = levels.flatMap((level, index) => {
    const group = groups.find(({ code }) => code === level.code);
    const shown = { ...level, name: t(level.name) };
    const { count = 0 } = group ?? {};
    const percent = group && count ? closedOf(group) / count : 0;
    return [
      { ...shown, percent: count ? 1 - percent : 0, cat: 'fix' },
      { ...shown, percent, cat: `cat${index}` },
    ];
  });
  // With no questions `total` is 0 and so is the percentage. With 3 of 8 closed it is 37.5.
  return { allData: { total, closed, closePercent: perHundred(total && closed / total) }, catData };
}

const byDepartment = (efficiencies: Efficiency[]) => efficiencies.map((one, deptIdIndex) => ({ ...one, deptIdIndex }));

/** Undefined if the request fails, because an empty chart would be wrong. */
async function listOf<T>(asked: Promise<T[] | undefined>): Promise<T[] | undefined> {
  try {
    return (await asked) ?? [];
  } catch (error) {
    logError('a chart of the design', error);
    return undefined;
  }
}

/**
 * An empty list is truthy and is still converted, while undefined stays undefined, and
 * `JSON.stringify` then omits that chart. The second chart needs two replies and is missing if
 * either fails.
 */
export async function loadChartData(filter: BimStatisticsFilter) {
  const [specialties, states, ratios, questionLevels, efficiencies] = await Promise.all([
    listOf(getStatisticsBySpecialty(filter)),
    listOf(getStatisticsBySpecialtyAndFinishState(filter)),
    listOf(getStatisticsQuestionsFinishRatios(filter)),
    listOf(getStatisticsByLevelAndCloseState(filter)),
    listOf(getStatisticsQuestionsEfficiencies(filter)),
  ]);
  return {
    chart1Data: specialties && bySpecialty(specialties),
    chart2Data: states && ratios && byFinishState(states, ratios),
    chart3Data: questionLevels && byLevel(questionLevels),
    chart4Data: efficiencies && byDepartment(efficiencies),
  };
}

export type BoardCharts = Awaited<ReturnType<typeof loadChartData>>;
