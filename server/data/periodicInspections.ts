/*
 * Generates monthly and quarterly inspections of one project and the problems found in them, all
 * dated back from the start time. Traces and problems are built separately and are tied only by
 * fixed ids: problems belong to 6002 and 6052, the second trace of each series. A problem's state
 * is picked by its index, and the state decides how many procedures it has been through. Changing
 * first ids, amounts or the order of states therefore affects the links between records.
 */
import { photo } from './bills/bills';

type Id = number | string;
type TraceState = 'UNCOMMITTED' | 'COMMITTED' | 'ARCHIVED';

export type Category = 'QUALITY' | 'SAFETY' | 'OTHER';

/** A monthly or quarterly inspection of a project. */
export interface Trace {
  id: number;
  projectId: string;
  isMonth: boolean;
  name: string;
  state: TraceState;
  /**
   * Nine o'clock local time on the first day of the month in which the inspection begins.
   */
  manualCreateDate: number;
  responsibleUserNames: string;
  /** The state of each category, which is committed separately. Quarterly inspections have none. */
  categories?: Record<Category, TraceState>;
  /** Ids of the members who have not seen the latest changes. */
  unreadBy: number[];
}

type ProblemState = 'UNRECTIFIED' | 'UNREVIEWED' | 'UNCONFIRMED' | 'CLOSED' | 'UNRECHECK' | 'REJECT';

interface File {
  objectId: string;
}

export interface Procedure {
  id: number;
  billType: 'Rectification' | 'Review' | 'Confirm' | 'Recheck' | 'Examine';
  description: string;
  files: File[];
  videos: File[];
  docs: File[];
  createTime: number;
  creatorName: string;
  userDeptName: string;
  rectificationDate: number | null;
  /**
   * Null for a rectification, which is work done and not a verdict; the later steps made here are
   * true.
   */
  qualified: boolean | null;
}

export interface Problem {
  id: number;
  projectId: string;
  traceId: number;
  state: ProblemState;
  description: string;
  files: File[];
  videos: File[];
  rectificationMeasurement: string;
  instituteCode: string;
  instituteName: string;
  responsibleCompanyId: Id | null;
  responsibleCompanyName: string | null;
  leafQuestionType: { code: string; name: string };
  /**
   * Null if the type above has no parent code itself, as that entry is a responsible party and not
   * a question type.
   */
  parentQuestionType: { code: string; name: string } | null;
  /**
   * Local midnight at the start of the day that is three days after the start time.
   */
  rectificationDate: number;
  confirmUserId: Id;
  /**
   * Set only while the problem waits in UNRECHECK.
   */
  examineUserId: Id | null;
  procedureType: string;
  /**
   * Filled only for monthly inspections, as quarterly ones have no categories.
   */
  questionCategory: string;
  creatorName: string;
  createTime: number;
  userDeptName: string;
  updateTime: number;
  parentId: number | null;
  childId: number | null;
  questionProcedures: Procedure[];
}

export const questionCategories = [
  { code: 'QUALITY', name: '质量' },
  { code: 'SAFETY', name: '安全' },
  { code: 'OTHER', name: '其他' },
];

/**
 * A node of a tree in a flat list, linked by parentCode. The path to Q101 is V2_Construction_Dept,
 * Q1, Q101.
 */
interface QuestionType {
  code: string;
  name: string;
  parentCode: string;
  information?: string;
}

/** The responsible parties, with the items that are checked for each. */
export const questionTypes: QuestionType[] = [
  { code: 'V2_Construction_Dept', name: '施工单位', parentCode: '' },
  { code: 'V2_Supervision_Dept', name: '监理单位', parentCode: '' },
  { code: 'V2_Project_Company', name: '项目公司', parentCode: '' },
  { code: 'Q1', name: '钢筋工程', parentCode: 'V2_Construction_Dept' },
  { code: 'Q101', name: '保护层厚度', parentCode: 'Q1', information: '按图集检查，每层抽查不少于五处。' },
  { code: 'Q102', name: '钢筋间距', parentCode: 'Q1' },
  { code: 'Q2', name: '混凝土工程', parentCode: 'V2_Construction_Dept' },
  { code: 'Q201', name: '蜂窝麻面', parentCode: 'Q2' },
  {
    code: 'F1',
    name: '临边防护',
    parentCode: 'V2_Construction_Dept',
    information: '高度不低于1.2米，立杆间距不大于2米。',
  },
  { code: 'J1', name: '旁站记录', parentCode: 'V2_Supervision_Dept' },
  { code: 'P1', name: '图纸会审', parentCode: 'V2_Project_Company' },
];

const day = 86_400_000;

/**
 * Code of the question type, finding and remedy. The codes must exist in questionTypes, or the
 * problem gets an empty type name.
 */
const findings = [
  ['Q101', '剪力墙保护层厚度不足', '剔凿后重新支模浇筑'],
  ['Q102', '板底钢筋间距偏大', '按图加密钢筋'],
  ['Q201', '外墙蜂窝麻面', '凿除松散部分后修补'],
  ['F1', '电梯井口防护缺失', '立即恢复定型化防护'],
] as const;

/**
 * In the order in which a problem passes through them, since makeProblem takes the first ones up
 * to the count of its state.
 */
const steps: [Procedure['billType'], who: string, firm: string, text: string][] = [
  ['Rectification', '李工', '建工一公司', '已按要求整改'],
  ['Review', '王监', '监理公司', '现场复查合格'],
  ['Confirm', '张检', '业主工程部', '确认合格'],
];

/** Number of completed steps for a problem in each state. */
const taken: [ProblemState, number][] = [
  ['UNRECTIFIED', 0],
  ['UNREVIEWED', 1],
  ['UNCONFIRMED', 2],
  ['CLOSED', 3],
  ['UNRECHECK', 3],
  ['REJECT', 3],
];

/**
 * Date carries negative months into the year before: March is month 2, so four months earlier is
 * -2, November of the previous year. Using day 1 avoids a spill into the next month, as the 31st
 * would cause in a shorter one.
 */
const monthBefore = (time: number, months: number) => {
  const date = new Date(time);
  return new Date(date.getFullYear(), date.getMonth() - months, 1, 9);
};

/** The newest inspection is open, all others are committed. */
function makeTraces(startedAt: number, isMonth: boolean, firstId: number, amount: number): Trace[] {
  return Array.from({ length: amount }, (_, index): Trace => {
    // Index 0 begins in the current month; quarterly inspections go back three months at a time.
    const begun = monthBefore(startedAt, isMonth ? index : index * 3);
    const year = begun.getFullYear();
    const month = begun.getMonth();
    const state = index ? 'COMMITTED' : 'UNCOMMITTED';
    return {
      id: firstId + index,
      projectId: '2001',
      isMonth,
      name: isMonth ? `${year}年${month + 1}月月检` : `${year}年第${Math.floor(month / 3) + 1}季度季检`,
      state,
      manualCreateDate: begun.getTime(),
      responsibleUserNames: '张检',
      ...(isMonth && {
        categories: { QUALITY: state, SAFETY: state, OTHER: 'COMMITTED' } satisfies Trace['categories'],
      }),
      unreadBy: index ? [] : [3001, 31, 41, 51],
    };
  });
}

/**
 * Ids run from 6001 to 6026 and from 6051 to 6054. More than 50 monthly inspections would run into
 * the quarterly ids.
 */
export const traces = (startedAt: number): Trace[] => [
  ...makeTraces(startedAt, true, 6001, 26),
  ...makeTraces(startedAt, false, 6051, 4),
];

/**
 * Times fall as the index grows: index 0 is found on the 27th of the month and index 25 on the
 * 2nd, so 26 problems fit even into February.
 */
function makeProblem(startedAt: number, trace: { id: number; isMonth: boolean }, id: number, index: number): Problem {
  // Quarterly problems use only the first four states and so never need a recheck link. In the
  // monthly list, index 4 (6105, UNRECHECK) and index 5 (6106, REJECT) point to each other. The
  // amount must not end between such a pair; 26 ends two states into a new round.
  const [state, count] = taken[index % (trace.isMonth ? taken.length : 4)] ?? ['UNRECTIFIED', 0];
  const [code, finding, rectificationMeasurement] = findings[index % findings.length] ?? findings[0];
  const type = questionTypes.find((one) => one.code === code);
  // Goes up one level, from Q101 to Q1, but accepts the result only if it has a parent code of its
  // own.
  const parent = questionTypes.find((one) => one.code === type?.parentCode && one.parentCode);
  // All of them are found in the month in which the inspection begins.
  const time = monthBefore(startedAt, trace.isMonth ? 1 : 3).getTime() + (26 - index) * day;
  // Step n of a problem takes place n hours after it was found, so updateTime matches the last
  // step: a CLOSED problem has steps after 1, 2 and 3 hours and was updated after 3. Procedure ids
  // are the problem's id with the step as an extra digit, such as 61040 to 61042 for 6104, which
  // stays unique for up to ten steps.
  return {
    id,
    projectId: '2001',
    traceId: trace.id,
    state,
    description: `${(index % 3) + 1}号楼${index + 1}层${finding}`,
    files: [photo('ob-1', '现场.png')],
    videos: [],
    rectificationMeasurement,
    instituteCode: 'V2_Construction_Dept',
    instituteName: '施工单位',
    responsibleCompanyId: 21,
    responsibleCompanyName: '建工一公司',
    leafQuestionType: { code, name: type?.name ?? '' },
    parentQuestionType: parent ? { code: parent.code, name: parent.name } : null,
    rectificationDate: new Date(startedAt + 3 * day).setHours(0, 0, 0, 0),
    confirmUserId: 31,
    examineUserId: state === 'UNRECHECK' ? 3001 : null,
    procedureType: trace.isMonth && state === 'CLOSED' ? 'NORMALUNEXAMINED' : '',
    questionCategory: trace.isMonth ? (code === 'F1' ? 'SAFETY' : 'QUALITY') : '',
    creatorName: '张检',
    createTime: time,
    userDeptName: '业主工程部',
    updateTime: time + count * 3_600_000,
    // A problem that is checked again is linked to the rejected one next to it.
    parentId: state === 'UNRECHECK' ? id + 1 : null,
    childId: state === 'REJECT' ? id - 1 : null,
    questionProcedures: steps.slice(0, count).map(([billType, creatorName, userDeptName, text], step) => ({
      id: id * 10 + step,
      billType,
      description: text,
      files: billType === 'Rectification' ? [photo('ob-2', '整改后.png')] : [],
      videos: [],
      docs: [],
      createTime: time + (step + 1) * 3_600_000,
      creatorName,
      userDeptName,
      rectificationDate: null,
      qualified: billType === 'Rectification' ? null : true,
    })),
  };
}

/** Problems of the last committed inspections: at least one in each state, and more than one page. */
export const problems = (startedAt: number): Problem[] => [
  ...Array.from({ length: 26 }, (_, index) => makeProblem(startedAt, { id: 6002, isMonth: true }, 6101 + index, index)),
  ...Array.from({ length: 4 }, (_, index) => makeProblem(startedAt, { id: 6052, isMonth: false }, 6201 + index, index)),
];
