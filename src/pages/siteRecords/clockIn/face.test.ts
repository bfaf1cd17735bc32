/*
 * Covers the order and the limits of the checks on a recognised face: name, then phone, then
 * score, with 60 just enough and 59 too low.
 */
import { refuseFace } from './face';

/**
 * The phone is a number here and text in the faces, so the cases also need the comparison as text.
 */
const account = { name: '张工', phone: 13800000001 };

test.each([
  ['a good match', { name: '张工', phone: '13800000001', score: 60 }, undefined],
  ['no phone in the register', { name: '张工', score: 92 }, undefined],
  ['another person, even with a high score', { name: '李工', phone: '13800000009', score: 99 }, '人员不匹配'],
  ['nobody', {}, '人员不匹配'],
  ['another phone', { name: '张工', phone: '13800000009', score: 99 }, '手机号不匹配'],
  ['a low score', { name: '张工', score: 59 }, '匹配度过低'],
  ['no score', { name: '张工' }, '匹配度过低'],
])('%s', (_what, face, reason) => {
  const refusal = refuseFace(face, account);
  if (reason) expect(refusal).toContain(reason);
  else expect(refusal).toBeUndefined();
});
