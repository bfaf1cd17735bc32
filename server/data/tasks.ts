/** A step of a task template. People are lists in texts, separated by ",", in the same order in each text. */
export interface StepSeed {
  id: number;
  orderno: number;
  subject: string;
  remark: string;
  period: number;
  processorIds: string;
  processorNames: string;
  processorDeptIds: string;
  processorDeptNames: string;
  ccIds: string;
  ccNames: string;
}

export interface TaskTemplate {
  id: number;
  groupId: number;
  subject: string;
  remark: string;
  state: 'ENABLE' | 'DISABLE';
  /** The module that can start it. */
  startPos: string;
  startPosName: string;
  stepInfoList: StepSeed[];
}

export const taskGroups = [
  { id: 31, name: '工程管理' },
  { id: 32, name: '资料管理' },
  { id: 33, name: '商务合同' },
];

type Person = [id: string, name: string, deptId: string, deptName: string];

const reviewer: Person = ['51', '王监', '300', '监理公司'];
const manager: Person = ['3001', '张工', '1', '示例建设集团'];
const inspector: Person = ['31', '张检', '400', '业主工程部'];

/**
 * Builds a step without its id, which `taskTemplates` adds. The people become parallel texts: the
 * first seed's first step gets processorIds "51" and ccIds "31", and a step without `copy` gets
 * empty cc texts.
 */
const step = (orderno: number, subject: string, period: number, people: Person[], copy: Person[] = []) => {
  // `part` is a position in the `Person` tuple. Each call walks `people` in the same order, so
  // entry n means the same person in all four texts, provided that no value contains a comma.
  const joined = (part: number) => people.map((person) => person[part]).join(',');
  return {
    orderno,
    subject,
    remark: `${subject}后转下一步`,
    period,
    processorIds: joined(0),
    processorNames: joined(1),
    processorDeptIds: joined(2),
    processorDeptNames: joined(3),
    ccIds: copy.map(([id]) => id).join(','),
    ccNames: copy.map(([, name]) => name).join(','),
  };
};

/**
 * Steps have no id yet, and fields left out here get their defaults in `taskTemplates`.
 */
type Seed = Pick<TaskTemplate, 'groupId' | 'subject' | 'remark'> &
  Partial<TaskTemplate> & { steps: ReturnType<typeof step>[] };

const seeds: Seed[] = [
  {
    groupId: 31,
    subject: '图纸会审',
    remark: '按专业会审，汇总意见',
    steps: [step(1, '监理审核', 2, [reviewer], [inspector]), step(2, '项目经理批准', 3, [manager])],
  },
  { groupId: 31, subject: '方案交底', remark: '交底后签字', state: 'DISABLE', steps: [step(1, '交底', 1, [reviewer])] },
  {
    groupId: 31,
    subject: '日志确认',
    remark: '核对当日施工日志',
    startPos: 'Tellan_Construction_Log_For_Mobile',
    startPosName: '施工日志',
    steps: [step(1, '监理确认', 1, [reviewer])],
  },
  {
    groupId: 31,
    subject: '样板终验申请',
    remark: '样板自评后申请终验',
    startPos: 'Tellan_Sample_Acceptance_For_Mobile',
    startPosName: '样板验收',
    steps: [step(1, '业主终验', 2, [inspector], [manager])],
  },
  ...Array.from({ length: 24 }, (_, index) => ({
    groupId: 32,
    subject: `资料归档 ${index + 1}`,
    remark: '核对后归档',
    steps: [step(1, '核对', 2, [inspector])],
  })),
];

/**
 * Ids follow the position, so a seed inserted in the middle renumbers those after it. The defaults
 * stand before `...seed` so that a seed's own `state` wins. Template 41 has steps 411 and 412; an
 * `orderno` of 11 would give 421, the first step of template 42.
 */
export const taskTemplates: TaskTemplate[] = seeds.map(({ steps, ...seed }, index) => ({
  id: 41 + index,
  state: 'ENABLE',
  startPos: '',
  startPosName: '',
  ...seed,
  stepInfoList: steps.map((one) => ({ ...one, id: (41 + index) * 10 + one.orderno })),
}));
