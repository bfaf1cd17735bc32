import { boundsOf, type ModelElement } from '../data/models/elements';
import { fittingsOf } from '../data/models/fittings';
import { bay, depth, type House, lengthOf, levelsOf, placesOf } from '../data/models/house';
import { structureOf } from '../data/models/structure';
import { planName } from './trees';

/** The plan is drawn in centimetres, with the street at the bottom. */
const scale = 100;
const margin = 420;

const style = `text{font-family:"Noto Sans SC","PingFang SC",sans-serif;fill:#1f2937;text-anchor:middle}
.paper{fill:#fff}.border{fill:none;stroke:#1f2937;stroke-width:6}.thin{fill:none;stroke:#1f2937;stroke-width:2}
.axis{fill:none;stroke:#c0392b;stroke-width:2;stroke-dasharray:40 8 8 8}.bubble{fill:#fff;stroke:#1f2937;stroke-width:3}
.cut{fill:#4b5563;stroke:#111827;stroke-width:3}.brick{fill:#cbd5e1;stroke:#334155;stroke-width:3}
.glass{fill:#e0f2fe;stroke:#0369a1;stroke-width:2}.door{fill:none;stroke:#92400e;stroke-width:3}
.stairs{fill:#f8fafc;stroke:#64748b;stroke-width:2}.footing{fill:#f1f5f9;stroke:#475569;stroke-width:3;stroke-dasharray:14 8}`;

const classes: Record<string, string> = {
  wall: 'cut',
  column: 'cut',
  partition: 'brick',
  window: 'glass',
  stairs: 'stairs',
};

/** Draws the plan of a floor as an SVG from the elements on it. Floor 0 shows the foundation. */
export function plan(house: House, floor: number): string {
  const length = lengthOf(house);
  const left = (metres: number) => margin + metres * scale;
  const top = (metres: number) => margin + (depth - metres) * scale;
  const [width, height] = [length * scale + 2 * margin, depth * scale + 2 * margin + 140];
  const level = levelsOf(house)[Math.max(0, floor - 1)];
  const name = planName(floor);

  const rectangle = (kind: string, { min, max }: ReturnType<typeof boundsOf>, more = 0) =>
    `<rect class="${kind}" x="${left(min.x - more)}" y="${top(max.y + more)}" width="${(max.x - min.x + 2 * more) * scale}" height="${(max.y - min.y + 2 * more) * scale}"/>`;
  const draw = ({ category: [category], solids }: ModelElement) => {
    const bounds = boundsOf(solids);
    if (category === 'stairs') return solids.map((solid) => rectangle('stairs', boundsOf([solid]))).join('');
    if (category === 'door') {
      const [x, low, high] = [left((bounds.min.x + bounds.max.x) / 2), top(bounds.min.y), top(bounds.max.y)];
      const wing = low - high;
      return `<path class="door" d="M${x} ${low}h${wing}A${wing} ${wing} 0 0 0 ${x} ${high}"/>`;
    }
    const kind = classes[category];
    return kind ? rectangle(kind, bounds) : '';
  };
  const ofLevel = [...structureOf(house), ...fittingsOf(house)].filter((one) => one.level === level?.name);
  // Elements on the roof belong to the floor below, but do not appear on its plan.
  const cut = ofLevel.filter(({ solids }) => boundsOf(solids).min.z < (level?.elevation ?? 0) + 2);
  const columns = cut.filter(({ category }) => category[0] === 'column');
  const drawn = floor
    ? cut.map(draw)
    : columns.map(({ solids }) => rectangle('footing', boundsOf(solids), 0.7) + rectangle('cut', boundsOf(solids)));

  const text = (x: number, y: number, size: number, words: string) =>
    `<text x="${x}" y="${y}" font-size="${size}">${words}</text>`;
  const bubble = (x: number, y: number, words: string) =>
    `<circle class="bubble" cx="${x}" cy="${y}" r="42"/>${text(x, y + 17, 48, words)}`;
  const line = (kind: string, x1: number, y1: number, x2: number, y2: number) =>
    `<path class="${kind}" d="M${x1} ${y1}L${x2} ${y2}"/>`;
  const axes: string[] = [];
  for (let x = 0; x <= length; x += bay) {
    axes.push(
      line('axis', left(x), top(depth) - 210, left(x), top(0) + 210),
      bubble(left(x), top(0) + 252, String(x / bay + 1)),
    );
    if (x) axes.push(text(left(x - bay / 2), top(0) + 170, 36, String(bay * 1000)));
  }
  for (let y = 0; y <= depth; y += bay) {
    axes.push(line('axis', left(0) - 210, top(y), left(length) + 210, top(y)));
    axes.push(bubble(left(0) - 252, top(y), 'ABC'[y / bay] ?? ''));
  }
  axes.push(line('thin', left(0), top(0) + 180, left(length), top(0) + 180));
  const places = level && floor ? placesOf(house, level) : { rooms: [], areas: [] };
  const names = [...places.rooms, ...places.areas].map(({ name: room, min, max }) => {
    const isFlat = max.y - min.y > bay;
    const [x, y] = [left((min.x + max.x) / 2), top(isFlat ? bay * 1.5 : min.y + (room === '核心筒' ? 0.6 : 3))];
    const area = `${((max.x - min.x) * (max.y - min.y)).toFixed(1)} m²`;
    return text(x, y, 44, room) + (room === '核心筒' ? '' : text(x, y + 50, 32, area));
  });
  const foot = height - 90;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><style>${style}</style>
<rect class="paper" width="${width}" height="${height}"/><rect class="border" x="40" y="40" width="${width - 80}" height="${height - 80}"/>
${drawn.join('')}${axes.join('')}${names.join('')}
${text(width / 2, foot - 10, 64, `${house.name} ${name}`)}${text(width / 2, foot + 34, 30, '1:100')}</svg>`;
}
