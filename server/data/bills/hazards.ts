import type { DictionaryEntry } from '../features';
import { projects } from '../projects';

/** A type of hazard, or an item of the catalogue with the defaults for its bills. */
export interface HazardItem {
  id: number;
  parentId: number | null;
  /** Types of hazards have no name, only `type`. */
  name?: string;
  code?: string;
  type: string;
  flawLevel?: string;
  /** Phrases are separated by ";". */
  description?: string;
  rectificationDescription?: string;
  /** Default deadline in days. */
  lastRectificationDate?: number;
  detail?: string;
}

type Item = [name: string, description: string, rectification: string, flawLevel: string, days: number, guide: string];

/** The names of the types must match those in the charts. */
const kinds: [code: string, type: string, items: Item[]][] = [
  [
    'Tellan_Safety_Type_Site_Protection',
    '现场防护',
    [
      ['临边防护', '临边无防护栏杆', '补齐防护栏杆', 'MAJOR', 2, '临边须设 1.2 m 栏杆'],
      ['洞口防护', '洞口盖板缺失;盖板未固定', '加盖并固定', 'LARGER', 1, '短边 200 mm 以上的洞口须加盖并固定'],
      ['安全带', '高处作业未系安全带', '停工教育后系好安全带', 'MAJOR', 1, '2 m 以上作业须系挂安全带，高挂低用'],
    ],
  ],
  [
    'Tellan_Safety_Type_Temporary_Electricity',
    '临时用电',
    [
      ['配电箱', '配电箱门未上锁', '上锁并张贴责任人', 'GENERAL', 2, '一机一闸一漏一箱'],
      ['电缆敷设', '电缆拖地浸水', '架空敷设', 'LARGER', 1, '电缆须架空或穿管埋地'],
    ],
  ],
  [
    'Tellan_Safety_Type_Safe_Operation',
    '安全操作',
    [
      ['安全帽', '进入现场未戴安全帽', '佩戴安全帽并系好下颏带', 'GENERAL', 1, '进入现场须佩戴安全帽'],
      ['材料堆放', '楼层边堆放材料', '清理至距边 1 m 以外', 'GENERAL', 2, '临边 1 m 内不得堆放材料'],
    ],
  ],
  [
    'Tellan_Safety_Type_Special_Working',
    '特种作业',
    [
      ['动火作业', '动火作业无看火人', '补派看火人并配灭火器', 'LARGER', 1, '动火须持证，配看火人和灭火器'],
      ['灭火器', '灭火器压力不足', '更换灭火器', 'GENERAL', 3, '每月检查一次压力'],
    ],
  ],
];

export const hazardTypes: DictionaryEntry[] = kinds.map(([code, name], index) => ({ id: index + 1, code, name }));

/** The safety checks of every site, as a flat list in which types come before their items. */
export const hazardItems: HazardItem[] = kinds.flatMap(([, type, items], index) => {
  const id = (index + 3) * 100;
  return [
    { id, parentId: null, type },
    ...items.map(
      ([name, description, rectificationDescription, flawLevel, lastRectificationDate, detail], place): HazardItem => ({
        id: id + place + 1,
        parentId: id,
        name,
        code: `AQ0${index + 1}0${place + 1}`,
        type,
        flawLevel,
        description,
        rectificationDescription,
        lastRectificationDate,
        detail,
      }),
    ),
  ];
});

/** A hazard in a register, or a group of hazards. */
interface HazardSource {
  id: number;
  parentId: number | null;
  name: string;
  responsibleUserName?: string;
  selected?: boolean;
  precaution?: string;
  accident?: string;
  type?: string;
  category?: string;
}

/** The hazards that a project has identified in one period. */
interface HazardRegister {
  id: number;
  projectId: string;
  name: string;
  committed: boolean;
  createTime: number;
  creatorName: string;
  data: HazardSource[];
}

const day = 86_400_000;

const source = (
  id: number,
  parentId: number,
  name: string,
  selected: boolean,
  precaution: string,
  accident: string,
) => ({
  id,
  parentId,
  name,
  selected,
  precaution,
  accident,
  type: '人的行为',
  category: selected ? '重大' : '一般',
});

const sources: HazardSource[] = [
  { id: 1, parentId: null, name: '高处作业', responsibleUserName: '李工' },
  source(2, 1, '临边作业', true, '设防护栏杆', '高处坠落'),
  source(3, 1, '攀登作业', false, '使用合格梯具，专人扶梯', '高处坠落'),
  { id: 4, parentId: null, name: '起重吊装', responsibleUserName: '赵工' },
  source(5, 4, '塔吊吊运', true, '设警戒区，信号工到位', '物体打击'),
  { id: 6, parentId: null, name: '有限空间', responsibleUserName: '王五' },
];

export const hazardRegisters = (startedAt: number): HazardRegister[] =>
  projects(startedAt).flatMap(({ id: projectId }, project) =>
    ['二季度危险源辨识', '一季度危险源辨识'].map((name, index) => ({
      id: project * 10 + 2 - index,
      projectId,
      name,
      committed: index > 0,
      createTime: startedAt - (index * 90 + 1) * day,
      creatorName: '张检',
      data: sources,
    })),
  );
