import type { DictionaryEntry } from '../features';
import type { HazardItem } from './hazards';

const kinds: [code: string, type: string, items: [name: string, description: string, rectification: string][]][] = [
  [
    'YC',
    '扬尘',
    [
      ['裸土覆盖', '裸土未覆盖', '用防尘网覆盖'],
      ['车辆冲洗', '出场车辆未冲洗', '冲洗干净后放行'],
    ],
  ],
  ['ZS', '噪声', [['夜间施工', '夜间超时施工', '停止夜间作业']]],
];

export const environmentHazardTypes: DictionaryEntry[] = kinds.map(([code, name], index) => ({
  id: index + 1,
  code,
  name,
}));

/** The environmental checks of a site. Each type comes before its items. */
export const environmentHazardItems: HazardItem[] = kinds.flatMap(([, type, items], index) => {
  const id = 5000 + index * 100;
  return [
    { id, parentId: null, type },
    ...items.map(([name, description, rectificationDescription], place) => ({
      id: id + place + 1,
      parentId: id,
      name,
      type,
      description,
      rectificationDescription,
    })),
  ];
});
