import { sitePhoto } from '../../pictures';
import { get, Reply } from '../../router';
import { ofOwner } from './internalPlans';

const day = 86_400_000;

/** Four phases, the last of which has not started yet. */
const phases = (state: string, lateness: number) =>
  ['概念设计', '方案设计', '初步设计', '施工图设计'].map((phaseName, index) => {
    const planEndDate = Date.now() + (index - 3) * 60 * day + 30 * day;
    const isDone = index < 3;
    return {
      phaseName,
      state: index === 2 ? state : 'NORMAL',
      planEndDate,
      actualEndDate: isDone ? planEndDate + lateness * day : undefined,
    };
  });

/** The pictures at the top of the dashboard. */
const carousel = ([1, 2, 3] as const).map((number) =>
  get(
    `/pellov/1.9.1/images/carousel${number}@2x.png`,
    () => new Reply('image/png', sitePhoto([60 + number * 45, 140, 200 - number * 40])),
    'everybody',
  ),
);

export const routes = [
  get('/pmbasic/projects/statistics', (context) =>
    ofOwner(context, [
      { projectNum: 4, memberNum: 56, scale: 128.5 },
      { projectId: 2301, projectNum: 1, memberNum: 20, scale: 40 },
    ]),
  ),
  get('/pellov-business/projects/statistics/coperationCorp', (context) =>
    ofOwner(context, [
      { projectId: 2301, projectName: '云栖湖', content: { 建筑: '甲设计院', 结构: '甲设计院', 景观: '乙设计院' } },
      { projectId: 2303, projectName: '澄江府', content: { 建筑: '丙设计院' } },
      { projectId: 2304, projectName: '松涛里', content: {} },
    ]),
  ),
  get('/pellov-business/contractPlanning/statistics/cost', (context) =>
    ofOwner(context, [
      { projectId: 2301, planTenderCost: 7.5, tenderedCost: 4, paidCost: 1, unitDesignCost: 86 },
      { projectId: 2303, planTenderCost: 5, tenderedCost: 2, paidCost: 0.25, unitDesignCost: 72 },
    ]),
  ),
  get('/design-plan/plans/progress', (context) =>
    ofOwner(context, [
      { projectId: 2301, planName: '一期设计计划', state: 'NORMAL', planPhaseProgressInfos: phases('NORMAL', 0) },
      {
        projectId: 2301,
        planName: '二期设计计划',
        state: 'EXPECTED_DELAYED',
        planPhaseProgressInfos: phases('EXPECTED_DELAYED', 2),
      },
      { projectId: 2303, planName: '设计计划', state: 'DELAYED', planPhaseProgressInfos: phases('DELAYED', 6) },
    ]),
  ),
  ...carousel,
];
