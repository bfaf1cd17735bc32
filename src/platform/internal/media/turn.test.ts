import { type DeviceTurn, turnFrom } from './turn';

const cases: [string, number, number, DeviceTurn, DeviceTurn][] = [
  ['upright', 0, 1, 'LANDSCAPE-LEFT', 'PORTRAIT'],
  ['upside down', 0, -1, 'LANDSCAPE-LEFT', 'PORTRAIT'],
  ['left side down', 1, 0.1, 'PORTRAIT', 'LANDSCAPE-LEFT'],
  ['right side down', -1, 0.1, 'PORTRAIT', 'LANDSCAPE-RIGHT'],
  ['flat on a table', 0.1, 0.1, 'LANDSCAPE-LEFT', 'LANDSCAPE-LEFT'],
  ['between two turns', 0.7, 0.7, 'PORTRAIT', 'PORTRAIT'],
  ['between two turns, coming back', 0.7, 0.7, 'LANDSCAPE-LEFT', 'LANDSCAPE-LEFT'],
];

test.each(cases)('%s', (_name, x, y, before, turn) => {
  expect(turnFrom(x, y, before)).toBe(turn);
});
