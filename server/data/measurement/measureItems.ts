/*
 * Holds the measurements with their tolerances and the catalogue that sorts them by type of work
 * and part. The lists and the tree for choosing a measurement are derived once, when the module
 * loads. The tree looks up its item names through `measureItem`, so `items` must be defined above
 * it. All exports hand out shared objects, not copies.
 */
import type { DictionaryEntry } from '../features';

interface Bound {
  value: number;
  containBoundary: boolean;
}

interface Range {
  min?: Bound;
  max?: Bound;
  unit?: string;
}

/** Describes a measurement: what is measured, how often in each area, and its tolerance. */
interface MeasureItem {
  id: number;
  name: string;
  /**
   * Left out for item 706, which is judged by yes or no and has no limits.
   */
  standard?: Range;
  /** Readings outside this wider range are marked separately. */
  burstPointStandard?: Range;
  judgeType: { code: string; name: string; hasDesignValue: boolean };
  /**
   * The total over all groups, not per group: item 705 has 10 points in 2 groups, hence five in
   * each room.
   */
  checkPointCount: number;
  groupNum: number;
  groupRule?: { name: string; detail: string };
  description: string;
  files: { objectId: string; name: string; extension: string }[];
}

/**
 * Both limits are inclusive. The test is for undefined because 0 is a real lower limit, as in
 * range(0, 8, 'mm'), and a check for truthiness would drop it.
 */
const range = (min: number | undefined, max: number, unit: string): Range => ({
  ...(min !== undefined && { min: { value: min, containBoundary: true } }),
  max: { value: max, containBoundary: true },
  unit,
});

const judge = (code: string, name: string, hasDesignValue = false) => ({
  code: `Tellan_Measurement_Judge_Type_${code}`,
  name,
  hasDesignValue,
});

/**
 * Items 701 and 707 share this object. Item 703 spreads it into a copy, so that its
 * `hasDesignValue` does not spill over to them.
 */
const deviation = judge('Allowable_Deviation', '允许偏差');

/**
 * Ids must be unique, since the catalogue refers to them and a lookup stops at the first match.
 * For item 701, a reading of 8 mm is out of tolerance but still inside the wider range, which ends
 * at 10.
 */
const items: MeasureItem[] = [
  {
    id: 701,
    name: '垂直度',
    standard: range(-3, 5, 'mm'),
    burstPointStandard: range(-8, 10, 'mm'),
    judgeType: deviation,
    checkPointCount: 2,
    groupNum: 1,
    description: '2 m 靠尺，每墙两点',
    files: [{ objectId: 'ob-1', name: '靠尺.png', extension: 'png' }],
  },
  {
    id: 702,
    name: '平整度',
    standard: range(0, 8, 'mm'),
    judgeType: judge('Extremum', '极值'),
    checkPointCount: 3,
    groupNum: 1,
    description: '2 m 靠尺和塞尺，每墙三点，取最大值',
    files: [],
  },
  {
    id: 703,
    name: '截面尺寸',
    standard: range(-5, 8, 'mm'),
    judgeType: { ...deviation, hasDesignValue: true },
    checkPointCount: 2,
    groupNum: 1,
    description: '钢卷尺，距地 300 mm 和 1500 mm 各一点',
    files: [],
  },
  {
    id: 704,
    name: '楼板厚度',
    standard: range(-5, 10, 'mm'),
    judgeType: judge('Allowable_Deviation_Design_Avg', '允许偏差（三次平均）', true),
    checkPointCount: 1,
    groupNum: 1,
    description: '每处测三次，取平均值与设计值比较',
    files: [],
  },
  {
    id: 705,
    name: '顶板水平度极差',
    standard: range(0, 15, 'mm'),
    burstPointStandard: range(0, 20, 'mm'),
    judgeType: judge('Range', '极差'),
    checkPointCount: 10,
    groupNum: 2,
    groupRule: { name: '按房间', detail: '每个房间五点一组，四角和中心' },
    description: '激光扫平仪，同一基准线',
    files: [],
  },
  {
    id: 706,
    name: '墙面空鼓裂缝',
    judgeType: judge('Boolean', '是否'),
    checkPointCount: 1,
    groupNum: 1,
    description: '响鼓锤全数敲击',
    files: [],
  },
  {
    id: 707,
    name: '地面平整度',
    standard: range(0, 4, 'mm'),
    judgeType: deviation,
    checkPointCount: 20,
    groupNum: 4,
    groupRule: { name: '按板块', detail: '每块板五点' },
    description: '2 m 靠尺和塞尺，每区二十点',
    files: [],
  },
];

/**
 * Compares as text, so both 701 and '701' find the item. An unknown id gives undefined.
 */
export const measureItem = (id: string | number) => items.find((one) => String(one.id) === String(id));

/**
 * `items` holds ids from the list above and `families` holds keys of `typeNames`. The compiler
 * checks neither, and an unknown item id would end up in the tree without a name.
 */
type Content = [id: number, name: string, items: number[], families: string[]];

/** Types of work, each with its parts, their measurements, and the elements to which they apply. */
const catalogue: [id: number, name: string, contents: Content[]][] = [
  [
    10,
    '混凝土工程',
    [
      [11, '墙面', [701, 702, 703], ['wall', 'column', 'beam']],
      [12, '楼板', [704, 705], ['slab', 'stairs']],
    ],
  ],
  [
    20,
    '抹灰工程',
    [
      [21, '内墙', [706, 702], ['wall', 'partition']],
      [22, '地面', [707], ['slab']],
    ],
  ],
];

const typeNames = { wall: '墙', column: '柱', beam: '梁', slab: '板', stairs: '楼梯', partition: '隔墙' };

export const elementTypeList = Object.entries(typeNames).map(([elementTypeId, name]) => ({ elementTypeId, name }));

export const partials = catalogue.map(([id, name]) => ({ id, parentId: null, name }));

/**
 * One flat list linked by `parentId`, with each type of work directly before its parts: 10, 11,
 * 12, 20, 21, 22. Items hang on the parts and may recur, as 702 does under 11 and 21.
 */
export const measureTree = catalogue.flatMap(([id, name, contents]) => [
  { id, parentId: null, name },
  ...contents.map(([contentId, contentName, ids, families]) => {
    // The part and all its items share this array.
    const elementTypes = families.map((elementTypeId) => ({ elementTypeId }));
    return {
      id: contentId,
      parentId: id,
      name: contentName,
      hasContent: true,
      elementTypes,
      items: ids.map((one) => ({ id: one, name: measureItem(one)?.name, elementTypes })),
    };
  }),
]);

/**
 * Names and codes are paired by position, so both arrays must keep the same order: index 0 gives
 * id 1, 过程检查 and 'process'.
 */
export const checkTypes: DictionaryEntry[] = ['过程检查', '交付检查'].map((name, index) => ({
  id: index + 1,
  props: { code: ['process', 'delivery'][index], name },
}));

/** The roles in a measurement, by type of firm. */
export const participants = {
  SGDW: { code: 'Tellan_Measurement_Dept_Type_Construct', name: '施工方' },
  JSDW: { code: 'Tellan_Measurement_Dept_Type_Tellan', name: '建设方' },
  JLDW: { code: 'Tellan_Measurement_Dept_Type_Supervision', name: '监理方' },
};
