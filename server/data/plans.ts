/*
 * Builds the plan data: who reports and approves, the month and week periods, and the nodes with
 * their reports. planPeriods and planNodes both walk the list of projects, and planId gives the
 * number that ties their results to the same plan. Nodes come from short seed tuples with dates in
 * days relative to the start time, so the mix of running, late and future work stays the same
 * whenever it is built. The reports on a node's start and end are derived from its actual dates.
 */
import { dayText } from '../siteDays';
import { projects } from './projects';

export interface PlanFile {
  objectId: string;
  name: string;
  extension: string;
}

/** A report on a node, or a decision about one. */
export interface PlanTrace {
  id: number;
  operateType: string;
  operatorName: string;
  createTime: number;
  /**
   * In a report on a start or an end this repeats the time of the report. In a report on a delay
   * it is the new expected end.
   */
  precditFinishDate?: number | string;
  operateMsg?: string;
  remark?: string;
  attachmentLists: PlanFile[];
  uncompletedFeedback?: string;
  /** Id of the approval task that decides about the report. */
  flowTaskId?: number;
  formState?: string;
  formModuleCode?: string;
  formModuleName?: string;
}

export interface PlanReview {
  id: number;
  dateType: number;
  reviewState: string;
  reviewDate: string | number;
  operatorName: string;
  createTime: number;
  notificationUsers: object[];
  images: PlanFile[];
  files: PlanFile[];
}

export interface PlanNode {
  id: number;
  projectId: string;
  planId: number;
  traceId: number;
  taskNum: string;
  name: string;
  nodeLevel: string;
  predecessorTask?: string;
  plannedStartDate: number;
  /**
   * Midnight at the beginning of the last planned day, so that whole day still belongs to the
   * node.
   */
  plannedEndDate: number;
  actualStartDate?: number;
  actualEndDate?: number;
  warningType?: 'Interim' | 'End';
  operationType?: string;
  endOperationType?: string;
  uncompletedFeedback?: string;
  formStartOperateFlowState?: string;
  formDelayStartOperateFlowState?: string;
  formEndOperateFlowState?: string;
  formDelayOperateFlowState?: string;
  attachments: PlanFile[];
  traces: PlanTrace[];
  reviews: PlanReview[];
}

/** The people who report on the nodes of a tenant's plans, and who approve the reports. */
const planPeople = (
  responsibleDeptName: string,
  [feedbackUserId, feedbackUserName]: [number, string],
  [auditingPersonId, auditingPersonName] = [feedbackUserId, feedbackUserName],
) => ({
  responsibleDeptName,
  responsibleUserName: feedbackUserName,
  responsiblePersonId: feedbackUserId,
  feedbackUserId,
  feedbackUserName,
  auditingPersonId,
  auditingPersonName,
});

const ofFirst = planPeople('建工一公司', [41, '李工'], [51, '王监']);

/** Tenants in which only one person has an account, who therefore does both. */
const ofOthers: Record<string, typeof ofFirst> = {
  102: planPeople('工程部', [3002, '李娜']),
  103: planPeople('工程部', [3003, '陈曦']),
  104: planPeople('工程管理部', [3004, '周敏']),
};

/**
 * A project's tenant does not depend on the start time, so 0 will do here. Tenant 101 has no entry
 * in ofOthers and therefore gets ofFirst, as does an unknown project.
 */
export const planPeopleOf = (projectId: string) =>
  ofOthers[projects(0).find(({ id }) => id === projectId)?.tenantId ?? ''] ?? ofFirst;

/**
 * Project 2001 has plan 601, 2002 has 602 and 2101 has 701. Numbers below 2001 all end up at 601.
 */
export const planId = (projectId: string) => 601 + Math.max(0, Number(projectId) - 2001);

/** A month or week of a plan. `until` is the start of the next one. */
interface PlanPeriod {
  id: number;
  projectId: string;
  planId: number;
  planPeriodType: 'PLAN_MONTH' | 'PLAN_WEEK';
  name: string;
  from: number;
  until: number;
}

/** Current periods come before future ones. Only the first project also has weekly plans. */
export const planPeriods = (startedAt: number): PlanPeriod[] => {
  const now = new Date(startedAt);
  // getDay() counts from Sunday, so the shift by 6 makes Monday 0: on a Wednesday (3) it goes back
  // 2 days, on a Sunday (0) 6 days. The result can be zero or negative early in a month, which the
  // Date constructor carries into the month before.
  const [year, month, monday] = [now.getFullYear(), now.getMonth(), now.getDate() - ((now.getDay() + 6) % 7)];
  const monthOf = (later: number) => new Date(year, month + later).getTime();
  // Counts in calendar days instead of adding milliseconds, so each result is a local midnight
  // even if the clocks change during the week.
  const dayOf = (later: number) => new Date(year, month, monday + later).getTime();
  // Drops the year and its hyphen: 2024-03-04 becomes 03.04.
  const short = (time: number) => dayText(time).slice(5).replace('-', '.');
  return projects(startedAt).flatMap(({ id: projectId }, place) => {
    const plan = planId(projectId);
    // The ids are the plan's plus 10 and 20, and the week adds 30: plan 601 has 611, 621 and 631.
    // In December the second month runs over into January of the next year.
    const months = [0, 1].map(
      (later): PlanPeriod => ({
        id: plan + 10 * (later + 1),
        projectId,
        planId: plan,
        planPeriodType: 'PLAN_MONTH',
        name: `${new Date(monthOf(later)).getMonth() + 1}月`,
        from: monthOf(later),
        until: monthOf(later + 1),
      }),
    );
    // The name ends with day 6, the Sunday, whereas `until` is the Monday after it, because the
    // end of a period is exclusive.
    const week: PlanPeriod = {
      id: plan + 30,
      projectId,
      planId: plan,
      planPeriodType: 'PLAN_WEEK',
      name: `${short(dayOf(0))} - ${short(dayOf(6))}`,
      from: dayOf(0),
      until: dayOf(7),
    };
    return place ? months : [...months, week];
  });
};

const day = 86_400_000;

/**
 * `from` is the first planned day, counted from today, and `days` includes that day. What is in
 * `more` replaces the defaults that planNodes sets.
 */
type Seed = [name: string, level: string, from: number, days: number, more?: Partial<PlanNode>];

/**
 * One object shared by all reports and attachments here, so changing it in one place changes it
 * everywhere.
 */
const photo: PlanFile = { objectId: 'ob-1', name: '现场.jpg', extension: 'jpg' };

const ahead: Seed = ['地下室顶板浇筑', '一级节点', 0, 30, { predecessorTask: '基坑开挖' }];

/**
 * The actual dates have to fit the planned ones to give each case its meaning. The node that
 * starts at -40 and takes 35 days should have ended 6 days ago, hence its warning 'End', while
 * those with 'Interim' are still within their planned time.
 */
const seeds = (now: number): Seed[] => {
  const started = (days: number) => ({ actualStartDate: now - days * day });
  const rejected: PlanTrace = {
    id: 891,
    operateType: '确认开始',
    operatorName: '李工',
    createTime: now - 2 * day,
    precditFinishDate: now - 2 * day,
    attachmentLists: [photo],
    formState: '已驳回',
    flowTaskId: 9201,
    formModuleCode: 'Tellan_Plan_Start_Flow',
    formModuleName: '总计划确认开始',
  };
  // Belongs to the node planned from day -8 for 16 days, which ends on day 7. The expected end on
  // day 10 is thus three days late.
  const expected: PlanTrace = {
    id: 892,
    operateType: '预计延期完成',
    operatorName: '李工',
    createTime: now - day,
    precditFinishDate: now + 10 * day,
    operateMsg: '扣件进场推迟，请协调供货',
    attachmentLists: [photo],
  };
  return [
    ahead,
    ['一层墙柱施工', '二级节点', -20, 30, started(19)],
    ['二层梁板浇筑', '二级节点', -10, 20, { ...started(10), warningType: 'Interim', operationType: '填报' }],
    [
      '三层砌体',
      '二级节点',
      -40,
      35,
      { ...started(38), warningType: 'End', operationType: '填报', endOperationType: '填报' },
    ],
    [
      '外架搭设',
      '三级节点',
      -8,
      16,
      { ...started(8), warningType: 'Interim', operationType: '审批', traces: [expected] },
    ],
    ['基坑开挖', '一级节点', -90, 30, { ...started(90), actualEndDate: now - 61 * day, attachments: [photo] }],
    ['桩基检测', '二级节点', -3, 10, { formStartOperateFlowState: '已驳回', traces: [rejected] }],
    ...Array.from(
      { length: 30 },
      (_, index): Seed => [`${index + 2}层结构施工`, index % 5 ? '三级节点' : '二级节点', 5 + index * 7, 7],
    ),
  ];
};

const furtherSeeds = (now: number): Seed[] => [
  ahead,
  [
    '样板段施工',
    '二级节点',
    -10,
    20,
    { actualStartDate: now - 10 * day, warningType: 'Interim', operationType: '填报' },
  ],
];

/** The reports on the start and end of a node. */
const reportsOf = ({ actualStartDate, actualEndDate }: Partial<PlanNode>, id: number, by: string): PlanTrace[] =>
  [
    { operateType: '确认开始', time: actualStartDate },
    { operateType: '确认完成', time: actualEndDate },
  ].flatMap(({ operateType, time }, index) =>
    time
      ? {
          id: id * 10 + index,
          operateType,
          operatorName: by,
          createTime: time,
          precditFinishDate: time,
          attachmentLists: [photo],
        }
      : [],
  );

/** The nodes of each project's master plan. */
export const planNodes = (startedAt: number): PlanNode[] => {
  // Planned dates are whole local days, so they start from midnight, while actual dates keep the
  // time of day of startedAt.
  const midnight = new Date(startedAt).setHours(0, 0, 0, 0);
  return projects(startedAt).flatMap(({ id: projectId }, place) =>
    (place ? furtherSeeds : seeds)(startedAt).map(([name, nodeLevel, from, days, more], index): PlanNode => {
      // Each project has its own range of ids: the first starts at 701, the second at 1701. The
      // first has 37 nodes, far from reaching the next range.
      const id = (place ? 1000 * place : 0) + 701 + index;
      // The order matters: `more` must follow the defaults to replace them, and `traces` must
      // follow `more`, or the seed's own traces would drop out the derived ones.
      return {
        id,
        projectId,
        planId: planId(projectId),
        traceId: id + 100_000,
        taskNum: `1.${index + 1}`,
        name,
        nodeLevel,
        plannedStartDate: midnight + from * day,
        plannedEndDate: midnight + (from + days - 1) * day,
        attachments: [],
        reviews: [],
        ...more,
        traces: [...reportsOf({ ...more }, id, planPeopleOf(projectId).responsibleUserName), ...(more?.traces ?? [])],
      };
    }),
  );
};

interface PlanSupervision {
  id: number;
  projectId: string;
  nodeId: number;
  description: string;
  hasReply: boolean;
  replyInfo: object | null;
  [member: string]: unknown;
}

export const planSupervisions = (): PlanSupervision[] => [];
