import type { Context } from '../../context';
import { type DesignQuestion, designPhases, designQuestions } from '../../data/dashboards/designQuestions';
import { isOfDemo } from '../../data/projects';
import { Refusal } from '../../refusal';
import { get } from '../../router';

interface Filter {
  startDate?: string;
  endDate?: string;
  designPhaseCodes?: string[];
  versionSources?: string[];
  groupCodes?: (keyof DesignQuestion)[];
}

const day = 86_400_000;
const midnight = (text: string) => new Date(`${text}T00:00:00`).getTime();

function filterOf(context: Context): Filter {
  try {
    return JSON.parse(context.query('filter')) as Filter;
  } catch {
    throw new Refusal(400, '筛选条件不是有效的JSON');
  }
}

function asked(context: Context): DesignQuestion[] {
  const { startDate, endDate, designPhaseCodes, versionSources } = filterOf(context);
  return context
    .ofProject(designQuestions)
    .filter(
      (one) =>
        (!startDate || one.createTime >= midnight(startDate)) &&
        (!endDate || one.createTime < midnight(endDate) + day) &&
        (!designPhaseCodes || designPhaseCodes.includes(one.designPhaseCode)) &&
        (!versionSources || versionSources.includes(one.versionSource)),
    );
}

/** Groups questions by one member. The largest group comes first. */
function groups(list: DesignQuestion[], key: keyof DesignQuestion) {
  const values = [...new Set(list.map((one) => String(one[key])))];
  return values
    .map((code) => ({ code, found: list.filter((one) => one[key] === code) }))
    .sort((a, b) => b.found.length - a.found.length);
}

const counts = (list: DesignQuestion[], key: keyof DesignQuestion) =>
  groups(list, key).map(({ code, found }) => ({ code, count: found.length }));

function custom(context: Context) {
  const [first = 'specialtyList', second] = filterOf(context).groupCodes ?? [];
  const list = asked(context);
  return groups(list, first).map(({ code, found }) => ({
    code,
    name: code,
    count: found.length,
    ratio: found.length / list.length,
    ...(second && { subStatistics: counts(found, second) }),
  }));
}

const finishRatios = (context: Context) =>
  groups(asked(context), 'specialtyList').map(({ code, found }) => ({
    specialCode: code,
    finishRatio: found.filter(({ finishState }) => finishState !== 'WAIT_RESOLVE').length / found.length,
  }));

const efficiencies = (context: Context) =>
  groups(asked(context), 'principalDeptName').map(({ code, found }, index) => ({
    deptId: 600 + index,
    deptName: code,
    averageDays: Math.round((found.reduce((sum, { days }) => sum + days, 0) / found.length) * 10) / 10,
  }));

const versions = (context: Context) =>
  designPhases
    .filter(({ code }) => context.query('designPhaseCodes').split(',').includes(code))
    .flatMap(({ code, name }) =>
      [1, 2].map((number) => ({ versionSource: `${code}-${number}`, versionName: `${name}第${number}版` })),
    );

const totals = (known: Record<string, number>) => (context: Context) => ({
  items: isOfDemo(context.param('projectId')) ? Object.entries(known).map(([code, count]) => ({ code, count })) : [],
});

const path = '/construct-model/:projectId/statistics';

export const routes = [
  get(`${path}/files`, totals({ MODEL: 6, DRAWING: 42 })),
  get(`${path}/markups`, totals({ closed: 9, unclosed: 4 })),
  get(`${path}/changes`, totals({ DESIGN_CHANGE: 3 })),
  get(`${path}/questions`, (context) => ({ items: counts(asked(context), 'finishState') })),
  get(`${path}/questions/custom`, custom),
  get(`${path}/questions/finishRatios`, finishRatios),
  get(`${path}/questions/efficiencies`, efficiencies),
  get(`${path}/versions`, versions),
];
