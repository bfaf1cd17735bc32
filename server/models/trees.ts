import type { Model } from '../data/models';
import type { ModelElement } from '../data/models/elements';
import { type House, levelsOf, placesOf, storey } from '../data/models/house';

export interface TreeNode {
  id: string;
  name: string;
  type: string;
  items?: TreeNode[];
}

type Row = Omit<TreeNode, 'items'>;

/** The ways to group elements, by their names in requests. */
const hierarchies: Record<string, (element: ModelElement) => Row> = {
  SPECIALTY: ({ specialty }) => ({ id: specialty, name: specialty, type: 'specialty' }),
  CATEGORY: ({ category: [id, name] }) => ({ id, name, type: 'category' }),
  FAMILY: ({ category, family }) => ({ id: `${category[0]}/${family}`, name: family, type: 'family' }),
  FAMILY_TYPE: ({ category, family, type }) => ({
    id: `${category[0]}/${family}/${type}`,
    name: type,
    type: 'familyType',
  }),
  SYSTEM_TYPE: ({ specialty, system }) => ({
    id: `${specialty}/${system}`,
    name: system || '未设系统类型',
    type: 'systemType',
  }),
};

function group(elements: ModelElement[], [first, ...more]: string[]): TreeNode[] {
  const rowOf = first && hierarchies[first];
  if (!rowOf) return [];
  const groups = new Map<string, { row: Row; elements: ModelElement[] }>();
  for (const element of elements) {
    const row = rowOf(element);
    const known = groups.get(row.id) ?? { row, elements: [] };
    known.elements.push(element);
    groups.set(row.id, known);
  }
  // Rows at the lowest level must have no `items`, not even an empty list.
  return [...groups.values()].map(({ row, elements: inner }) => ({
    ...row,
    ...(more.length && { items: group(inner, more) }),
  }));
}

const floorTree = (house: House): TreeNode[] => levelsOf(house).map(({ id, name }) => ({ id, name, type: 'floor' }));

/** The tree of one or several models, grouped by the requested levels. */
export function treeOf(models: Model[], wanted: string[]): TreeNode[] {
  const house = models[0]?.house;
  if (wanted[0] === 'FLOOR') return house ? floorTree(house) : [];
  const elements = models.flatMap((model) => model.elements);
  const grouped = wanted.includes('SYSTEM_TYPE') ? elements.filter((one) => one.system !== undefined) : elements;
  return group(grouped, wanted);
}

export const floorsOf = (house: House) =>
  levelsOf(house).map((level) => ({
    id: level.id,
    name: level.name,
    height: storey,
    elevation: level.elevation,
    ...placesOf(house, level),
  }));

/** Numbers in the titles of drawings. */
const numerals = '一二三四五六七八九十';

export const planName = (floor: number) => (floor ? `${numerals[floor - 1]}层平面图` : '基础平面图');

/** The floor plans of a model. */
export const sheetsOf = (house: House) =>
  levelsOf(house).map(({ number: id }) => ({ viewInfo: { id, name: planName(id) } }));
