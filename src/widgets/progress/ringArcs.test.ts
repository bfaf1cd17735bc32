import { ringArcs } from './ringArcs';

const [toRight, toBottom, toLeft, toTop] = [
  'M100,2 A98,98 0 0,1 198,100',
  'M100,2 A98,98 0 0,1 100,198',
  'M100,198 A98,98 0 0,1 2,100',
  'M100,198 A98,98 0 0,1 100,2',
];

test.each([
  { progress: 0, arcs: [] },
  { progress: 90, arcs: [toRight] },
  { progress: 180, arcs: [toBottom] },
  { progress: 270, arcs: [toBottom, toLeft] },
  { progress: 360, arcs: [toBottom, toTop] },
  { progress: 500, arcs: [toBottom, toTop] },
])('$progress of 360', ({ progress, arcs }) => {
  expect(ringArcs(100, 2, progress, 360)?.progress).toEqual(arcs);
});

test('without a total, there is no ring', () => {
  expect(ringArcs(100, 2, 5, 0)).toBeNull();
});
