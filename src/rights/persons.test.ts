/*
 * Checks how the current user is recognised by id, and which reviews count as pending or as made
 * by him. The tables pass lists and histories straight to the functions, and the only shared state
 * is the id 12 stored beforehand.
 */
import '#/transport/testing/localServer';
import { storage } from '#/core/session';
import { containsMe, isMe, isReviewed } from './persons';

beforeAll(() => storage.saveTenant('12'));

test.each([
  [12, true],
  ['12', true],
  [undefined, false],
])('the member %s is the current user: %s', (id, answer) => {
  expect(isMe(id)).toBe(answer);
});

// `userIdTo` counts only where `userId` is empty, so { userId: 3, userIdTo: 12 } belongs to user
// 3.
test.each([
  ['my open review', [null, { userId: 12 }], true],
  ['one handed to me', [{ userId: '', userIdTo: '12' }], true],
  ['one that I have made', [{ userId: 12, reviewed: true }], false],
  ['somebody else’s', [{ userId: 3, userIdTo: 12 }], false],
  ['none', undefined, false],
])('a list with %s', (_, list, answer) => {
  expect(containsMe(list)).toBe(answer);
});

const review = (handlerId: number) => ({ billType: '复查', handlerId });

test.each([
  ['my review before another one', [review(12), review(3)], true],
  ['my review before a new rectification', [review(12), { billType: '整改', handlerId: 12 }], false],
  ['others’ reviews after mine was sent back', [review(12), { billType: '整改' }, review(3)], false],
  ['nothing', undefined, false],
])('whether the user has reviewed, if the history ends with %s', (_, records, answer) => {
  expect(isReviewed(records)).toBe(answer);
});
