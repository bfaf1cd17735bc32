/*
 * Checks the masking for a missing number and for lengths around its limits.
 */
import { maskPhone } from './maskPhone';

test.each([
  [undefined, ''],
  ['110', '110'],
  ['12345', '123**'],
  ['12345678', '123****8'],
  ['13800000041', '138****0041'],
])('%s is shown as "%s"', (phone, shown) => {
  expect(maskPhone(phone)).toBe(shown);
});
