/*
 * Checks that the level's name is taken from the draft only while the draft's own level is chosen.
 */
import '#/platform/testing/browserStorage';
import type { PatrolInfo } from '#/services/patrols';
import { deadlineField } from './findingFields';
import type { PatrolSource } from './source';

test('a draft keeps the name of its level if the levels cannot be loaded', () => {
  const bill = { flawLevel: 'FIRST', flawLevelName: '一级' } as PatrolInfo;
  const field = deadlineField({ bill } as PatrolSource, { title: '整改信息' });
  // The empty name stands for levels that were not loaded: 'FIRST' matches the bill, 'SECOND' does
  // not.
  const nameOf = (key: string) =>
    field.convert?.({ flawLevel: key, level: { key, name: '' } }, [], field)?.flawLevelName;
  expect([nameOf('FIRST'), nameOf('SECOND')]).toEqual(['一级', undefined]);
});
