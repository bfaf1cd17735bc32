/*
 * Runs the password rules and the name masking against tables of input and expected result.
 */
import '#/platform/testing/browserStorage';
import { isStrong, newPasswordProblem } from './passwordRule';
import { masked } from './resetSteps';

// The limits here are 6 and 20: "a" plus 19 ones is exactly 20 characters and passes, one more
// fails. Chinese characters count as the third kind, so they pair with digits.
test.each([
  ['abcdef', false],
  ['123456', false],
  ['!@#$%^', false],
  ['abc123', true],
  ['abc!@#', true],
  ['123密码安全', true],
  ['ab123', false],
  [`a${'1'.repeat(19)}`, true],
  [`a${'1'.repeat(20)}`, false],
])('a reset accepts the password %s: %s', (password, expected) => {
  expect(isStrong(password, 6, 20)).toBe(expected);
});

// The first problem found wins: "abc1234" has 7 characters, so its differing repetition goes
// unreported.
test.each([
  ['', '', '请填写8到16位的密码'],
  ['abc1234', 'other', '请填写8到16位的密码'],
  [`a${'1'.repeat(16)}`, '', '请填写8到16位的密码'],
  ['12345678', '12345678', '请输入8-16位数字、字母和符号至少包含两种。'],
  ['abcd1234', 'abcd1235', '两次输入的密码不一致'],
  ['demo1234', 'demo1234', '新密码不能与旧密码相同'],
  ['密码secret', '密码secret', undefined],
])('the initial password replaced by %s, repeated as %s: %s', (password, repeated, expected) => {
  expect(newPasswordProblem('demo1234', password, repeated)).toBe(expected);
});

// Seven characters is the shortest name that the pattern matches, 3 in front and 4 behind.
test.each([
  ['13800000001', '138****0001'],
  ['1234567', '123****4567'],
  ['123456', '123456'],
])('%s shows as %s', (userName, expected) => {
  expect(masked(userName)).toBe(expected);
});
