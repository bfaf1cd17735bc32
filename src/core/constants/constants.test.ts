/*
 * Checks the constants and formatters through the single `AppConstants` object, so a helper that
 * is no longer exported there fails here too. Most tests are pure tables of input and expected
 * text. The address test is different: it first writes a token and a tenant to `storage`, which
 * `processUrlParams` then reads back.
 */
import '#/platform/testing/browserStorage';
import { BASE_URL } from '../env';
import { storage } from '../session';
import { AppConstants } from './index';

const {
  formatDataSize,
  formatUnixtimestampSimple,
  getErrorString,
  getOpenType,
  getSourceSubtype,
  processUrlParams,
  PSK_STD_DATA,
  toQcStateShow,
  toQcStateShowColor,
} = AppConstants;

// The unit is the floored base-2 logarithm divided by ten: 1024 ** 5 gives 50 / 10 = 5, which is
// PB. Text that is no number becomes NaN, fails `bytes > 0` and gives the empty text.
test.each([
  [1023, '1023.00B'],
  [1536, '1.50KB'],
  ['1048576', '1.00MB'],
  [1024 ** 5, '1.00PB'],
  [0, '无'],
  ['', '无'],
  [null, '无'],
  [undefined, '无'],
  ['unknown', '无'],
])('formats the size %j as %s', (size, text) => {
  expect(formatDataSize(size, '无')).toBe(text);
});

test('formats a day with the given separators, and times before 2000 as empty', () => {
  const day = new Date(2024, 4, 9, 23, 59).getTime();
  expect(formatUnixtimestampSimple(day)).toBe('2024-05-09');
  expect(formatUnixtimestampSimple(day, '年', '月', '日')).toBe('2024年05月09日');
  expect(formatUnixtimestampSimple(new Date(1999, 11, 31).getTime())).toBe('');
  expect(formatUnixtimestampSimple(undefined)).toBe('');
});

// The file name matters only for drawing modules, where a missing name counts as a drawing.
// Unknown modules also open as "doc", but with an empty subtype.
test.each([
  ['Demo_Model_For_Mobile', 'a.pdf', 'model', 'model'],
  ['Demo_Drawing_For_Mobile', 'plan.pdf', 'doc', 'document'],
  ['Demo_Drawing_For_Mobile', 'plan.DWG', 'drawing', 'drawn'],
  ['Demo_Drawing_For_Mobile', undefined, 'drawing', 'drawn'],
  ['Tellan_Document_For_Mobile', 'plan.dwg', 'doc', 'document'],
  ['Demo_Material_For_Mobile', 'a.pdf', 'doc', 'document'],
  ['Demo_Model_View_For_Mobile', undefined, 'integration', 'integrating.model'],
  ['Demo_Board_For_Mobile', 'plan.dwg', 'doc', ''],
  [undefined, 'plan.dwg', 'doc', ''],
])('%s opens %s as %s and stores comments under "%s"', (moduleCode, fileName, openType, subtype) => {
  expect(getOpenType(moduleCode, fileName)).toBe(openType);
  expect(getSourceSubtype(moduleCode, fileName)).toBe(subtype);
});

test("fills an address with the session's values, including placeholders in the caller's values", () => {
  // `$&` in a replacement string would insert the matched placeholder. The token survives because
  // `replaceAll` gets a function.
  storage.saveLoginToken('a$&b', '9001');
  storage.saveLastTenant('101');
  const days = Math.floor(Date.now() / 86_400_000);
  // Caller values are filled in first, so the `{tenantId}` inside this one is still replaced
  // afterwards.
  const params = [{ key: '{page}', value: 'board?t={tenantId}' }];
  expect(processUrlParams('{host}/{page}&d={ttDay}&k={token}&type={orgType}&back={host}', params)).toBe(
    `${BASE_URL}/board?t=101&d=${days}&k=a$&b&type=PROJECT&back=${BASE_URL}`,
  );
  expect(processUrlParams(7)).toBe(7);
});

test('every state has its own code, a name, and a colour; unknown states get the fallback colour', () => {
  const states = Object.entries(AppConstants).filter(([name]) => name.startsWith('QC_STATE_'));
  expect(new Set(states.map(([, code]) => code)).size).toBe(states.length);

  const lists = ['WAIT_FOR_TRACK', 'FILTER', 'MY_TODO', 'MY_CREATED', 'NOTIFICATION_ME'].map(
    (name) => `QC_STATE_${name}`,
  );
  // The codes in `lists` select lists and have no name in `toQcStateShow`, so they are exempt.
  const wordless = states.filter(([name, code]) => !lists.includes(name) && !toQcStateShow(String(code)));
  expect(wordless).toEqual([]);
  expect(toQcStateShowColor('unrectified')).not.toBe(toQcStateShowColor('reviewed'));
  expect(toQcStateShowColor('nobody knows', '#123456')).toBe('#123456');
});

test('splits the text of a standard into its phrases', () => {
  expect(PSK_STD_DATA.splitData('露筋; 蜂窝；\n\n麻面 ;')).toEqual(['露筋', '蜂窝', '麻面']);
  expect(PSK_STD_DATA.splitData(null)).toEqual([]);
});

test('passes an error to a web page with its message and code', () => {
  // `message` is not enumerable, so plain `JSON.stringify` would drop it, while the assigned
  // `code` would remain.
  const error = Object.assign(new Error('断开'), { code: 7 });
  expect(JSON.parse(getErrorString(error))).toMatchObject({ message: '断开', code: 7 });
  expect(getErrorString(null)).toBe('');
});
