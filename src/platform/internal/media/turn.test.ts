/*
 * Checks which turn `turnFrom` derives from accelerometer readings, the previous turn and the
 * screen's angle.
 */
import { type DeviceTurn, turnFrom } from './turn';

/**
 * Columns: name, x, y, previous turn, expected turn, screen angle. For example, (1, 0.1) gives
 * about 84 degrees; minus a screen angle of 90 that is -6, so upright. (0.7, 0.7) gives 45, which
 * keeps the previous turn.
 */
const cases: [string, number, number, DeviceTurn, DeviceTurn, number?][] = [
  ['upright', 0, 1, 'LANDSCAPE-LEFT', 'PORTRAIT'],
  ['upside down', 0, -1, 'LANDSCAPE-LEFT', 'PORTRAIT'],
  ['left side down', 1, 0.1, 'PORTRAIT', 'LANDSCAPE-LEFT'],
  ['right side down', -1, 0.1, 'PORTRAIT', 'LANDSCAPE-RIGHT'],
  ['flat on a table', 0.1, 0.1, 'LANDSCAPE-LEFT', 'LANDSCAPE-LEFT'],
  ['between two turns', 0.7, 0.7, 'PORTRAIT', 'PORTRAIT'],
  ['between two turns, coming back', 0.7, 0.7, 'LANDSCAPE-LEFT', 'LANDSCAPE-LEFT'],
  ['left side down, and the screen has followed', 1, 0.1, 'PORTRAIT', 'PORTRAIT', 90],
  ['right side down, and the screen has followed', -1, 0.1, 'PORTRAIT', 'PORTRAIT', 270],
  ['upright, with a screen that stays turned', 0, 1, 'PORTRAIT', 'LANDSCAPE-RIGHT', 90],
];

test.each(cases)('%s', (_name, x, y, before, turn, screenAngle = 0) => {
  expect(turnFrom(x, y, before, screenAngle)).toBe(turn);
});
