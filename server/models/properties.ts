import type { Model } from '../data/models';
import { boundsOf } from '../data/models/elements';
import { levelsOf, placesOf, storey } from '../data/models/house';
import { Refusal } from '../refusal';

interface Group {
  group: string;
  items: { key: string; value: string }[];
}

const groups = (named: Record<string, Record<string, string | undefined>>): Group[] =>
  Object.entries(named).map(([group, values]) => ({
    group,
    items: Object.entries(values).flatMap(([key, value]) => (value ? [{ key, value }] : [])),
  }));

const millimetres = (metres: number) => String(Math.round(metres * 1000));
const metres = (value: number) => value.toFixed(3);

/** The properties of a model element. */
export function elementOf(models: Model[], elementId: string) {
  const model = models.find(({ elements }) => elements.some(({ id }) => id === elementId));
  const element = model?.elements.find(({ id }) => id === elementId);
  if (!model || !element) throw new Refusal(404, '构件不存在');
  const boundingBox = boundsOf(element.solids);
  const { min, max } = boundingBox;
  const [thickness, length] = [max.x - min.x, max.y - min.y].sort((a, b) => a - b) as [number, number];
  const { name, level, specialty, category, family, type, system, grade } = element;
  const properties = groups({
    标识: { 构件编号: elementId, 专业: specialty, 类别: category[1], 族: family, 类型: type, 系统: system },
    位置: { 单体: model.house.name, 楼层: level, 底部标高: metres(min.z), 顶部标高: metres(max.z) },
    尺寸: { 长度: millimetres(length), 厚度: millimetres(thickness), 高度: millimetres(max.z - min.z) },
    ...(grade && { 材质: { 混凝土强度: grade } }),
    标准化: { family_guid: category[0], family_name: family },
  });
  return { name, properties, boundingBox };
}

/** The properties of a room or area. */
export function placeOf({ house }: Model, kind: 'rooms' | 'areas', id: string) {
  for (const level of levelsOf(house)) {
    const place = placesOf(house, level)[kind].find((one) => one.id === id);
    if (!place) continue;
    const [width, length] = [place.max.x - place.min.x, place.max.y - place.min.y];
    const properties = groups({
      标识: { 名称: place.name, 单体: house.name, 楼层: level.name },
      尺寸: {
        面积: `${(width * length).toFixed(2)} m²`,
        周长: `${(2 * (width + length)).toFixed(2)} m`,
        层高: `${millimetres(storey)} mm`,
      },
    });
    return { name: place.name, properties };
  }
  throw new Refusal(404, '房间不存在');
}
