import type { BillKind } from '#/offline/bills';

export interface Choice {
  name: string;
  value: string;
}

/** The conditions that the user can choose for a kind of bills, and the titles of its pages. */
export interface KindSettings {
  type: BillKind;
  /** Title of both pages, unless the page of downloaded bills has its own. */
  title: string;
  storedTitle?: string;
  /** Names the download in the list of current downloads. */
  jobTitle: string;
  types?: readonly Choice[];
  states?: readonly Choice[];
  sources?: readonly Choice[];
  hasTime: boolean;
  clearQuestion: string;
}

const choice = (value: string, name: string): Choice => ({ value, name });

const all = choice('', '全部');
const open = [all, choice('staged', '待提交'), choice('unrectified', '待整改'), choice('unreviewed', '待复查')];
const sources = [choice('MINE', '我创建的'), choice('CC', '抄送我的'), choice('OTHER', '其他')];
const practice = choice('practice', '优秀做法');
const acceptance = choice('acceptance', '隐蔽验收');

export const kindSettings: Record<BillKind, KindSettings> = {
  quality: {
    type: 'quality',
    title: '质检问题',
    jobTitle: '质检单',
    types: [choice('inspection', '问题整改'), practice, acceptance],
    states: [...open, choice('delayed', '已超期')],
    sources,
    hasTime: true,
    clearQuestion: '此操作将清空所有已缓存的质检清单单据，确定删除吗？',
  },
  security: {
    type: 'security',
    title: '安检清单',
    jobTitle: '安检单',
    types: [choice('inspection', '安全整改'), acceptance, practice],
    states: [...open, choice('delayed', '超期')],
    sources,
    hasTime: true,
    clearQuestion: '此操作将清空所有已缓存的安检清单单据，确定删除吗？',
  },
  measurement: {
    type: 'measurement',
    title: '实测实量',
    jobTitle: '实测实量单',
    states: [...open, choice('qualified', '合格'), choice('unqualified', '不合格')],
    hasTime: true,
    clearQuestion: '此操作将清空所有已缓存的实测实量单据，确定删除吗？',
  },
  inspectionForms: {
    type: 'inspectionForms',
    title: '停止点见证点',
    storedTitle: '停止检查点',
    jobTitle: '停止点见证点',
    hasTime: false,
    clearQuestion: '此操作将清空所有已缓存的停止检查点单据，确定删除吗？',
  },
};

const stateTexts: Record<string, string> = {
  '': '全部',
  staged: '待提交',
  unrectified: '待整改',
  unreviewed: '待复查',
  delayed: '已超期',
  qualified: '合格',
  unqualified: '不合格',
};

/** The label of a chosen state. */
export const stateText = (state: string): string => stateTexts[state] ?? '';

/** The label of a chosen state on the page of downloaded bills. */
export const storedStateText = (state: string, type: BillKind): string =>
  state === 'delayed' && type === 'quality' ? '超期' : stateText(state);
