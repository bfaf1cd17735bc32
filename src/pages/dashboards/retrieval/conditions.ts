import { formatDate, type Time } from '#/core/date';
import type { Id } from '#/core/ids';
import { withPoint } from '#/core/punctuation';
import type { BuildingChoice, BuildingConditions } from '#/services/dashboards/buildingPlans';

/** A building that was selected in the tree, with the names of the levels above it. */
export interface ChosenBuilding {
  id: Id;
  name: string;
  projectName: string;
  stageName: string;
  segmentName: string;
  newTitle: string;
}

/** A condition with several choices: where its list is found, and how the search names it. */
interface ChoiceField {
  key: string;
  title: string;
  question: string;
  source: keyof BuildingConditions;
  sends: 'id' | 'code';
}

export const choiceFields: readonly ChoiceField[] = [
  { key: 'constructionDeptIds', title: '施工单位', question: '选择施工单位', source: 'constructors', sends: 'id' },
  { key: 'projectTypes', title: '业态', question: '选择业态', source: 'projectTypes', sends: 'code' },
  { key: 'deliveryStandards', title: '交付标准', question: '选择交付标准', source: 'deliveryStandards', sends: 'code' },
  {
    key: 'completionStandards',
    title: '竣工标准',
    question: '选择竣工标准',
    source: 'completionStandards',
    sends: 'code',
  },
  { key: 'buildingBasicTypes', title: '基础类型', question: '选择基础类型', source: 'baiscTypes', sends: 'code' },
];

interface RangeField {
  key: string;
  title: string;
  from: string;
  until: string;
  isDecimal?: boolean;
}

export const rangeFields: readonly RangeField[] = [
  { key: 'overgroundRange', title: '地上层', from: '起始楼层', until: '结束楼层' },
  { key: 'undergroundRange', title: '地下层', from: '起始楼层', until: '结束楼层' },
  { key: 'numberOfUnits', title: '单元数', from: '起始单元', until: '结束单元' },
  { key: 'numberOfHouses', title: '户数', from: '起始户数', until: '结束户数' },
  { key: 'area', title: '面积', from: '起始面积', until: '结束面积', isDecimal: true },
];

export interface Conditions {
  buildings: ChosenBuilding[];
  choices: Record<string, BuildingChoice[] | undefined>;
  /** The texts as the user has typed them. */
  ranges: Record<string, [from: string, until: string] | undefined>;
  days: [from: Time, until: Time];
}

export const noConditions = (): Conditions => ({ buildings: [], choices: {}, ranges: {}, days: [null, null] });

interface Range {
  minimum?: number | string;
  maximum?: number | string;
}

const toRange = (ends: (number | string | undefined)[]): Range | undefined => {
  const [minimum, maximum] = ends;
  if (minimum === undefined && maximum === undefined) return undefined;
  return { ...(minimum !== undefined && { minimum }), ...(maximum !== undefined && { maximum }) };
};

const numberIn = (text: string, isDecimal = false): number | undefined => {
  // Any other comma separates thousands.
  const plain = withPoint(text).replaceAll(',', '');
  const number = isDecimal ? Number.parseFloat(plain) : Number.parseInt(plain, 10);
  return Number.isNaN(number) ? undefined : number;
};

/** Converts the conditions to a search query. Empty conditions are omitted. */
export function toQuery({ buildings, choices, ranges, days }: Conditions): Record<string, unknown> {
  const query: [string, unknown[] | Range | undefined][] = [
    ['buildingIds', buildings.map(({ id }) => id)],
    ...choiceFields.map(({ key, sends }): [string, unknown[]] => [key, (choices[key] ?? []).map((one) => one[sends])]),
    ...rangeFields.map(({ key, isDecimal }): [string, Range | undefined] => [
      key,
      toRange((ranges[key] ?? []).map((text) => numberIn(text, isDecimal))),
    ]),
    ['completionDate', toRange(days.map((day) => formatDate(day, 'yyyy-MM-dd') || undefined))],
  ];
  return Object.fromEntries(query.filter(([, value]) => value && (!Array.isArray(value) || value.length)));
}
