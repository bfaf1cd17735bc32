/*
 * Checks how the text converter assembles readings from pieces of lines, and how a device name
 * selects its configurations. The converter keeps unfinished bytes between calls, so the parts of
 * a row are fed in order and compared as one result.
 */
import '#/platform/testing/browserStorage';
import { covertSupportDeviceDatas, findDeviceDatas } from './configurations';
import { converters, resetReadByteBuffer } from './readings';

const bytes = (text: string) => [...new TextEncoder().encode(text)];

// Each row holds a title, the parts and the expected pairs of value and unit. The first four bytes
// of `15 μm` end inside the `μ`, so that row passes only if bytes are joined before they are
// decoded.
test.each([
  ['a line in one piece', ['1.234m\r\n'], [[1.234, 'm']]],
  ['a line in three pieces', ['-0.', '012 ', 'mm\n'], [[-0.012, 'mm']]],
  ['a character that is split in two', [bytes('15 μm').slice(0, 4), [...bytes('15 μm').slice(4), 10]], [[15, 'μm']]],
  [
    'two lines at once, and the beginning of a third',
    ['1 m\n2 m\n3', '4 m\n'],
    [
      [1, 'm'],
      [2, 'm'],
      [34, 'm'],
    ],
  ],
  ['text without a number, and an error with a number', ['ready\n', 'Er255\n', '7\n'], [[7, undefined]]],
  [
    'the units of other countries',
    ['2.5 毫米\n0.5 in\n', `1'2"\n`, '0 1/2 in\n'],
    [
      [2.5, '毫米'],
      [0.5, 'in'],
      [1, `'2"`],
      [0, '1/2 in'],
    ],
  ],
  ['a line that never ends', ['1'], []],
])('%s', (_name, told, expected) => {
  // The buffer belongs to the module, so a row without a line end would otherwise leak into the
  // next.
  resetReadByteBuffer();
  const readings = told.flatMap((part) => converters['*']!(typeof part === 'string' ? bytes(part) : part));
  expect(readings.map(({ dValue, unit }) => [dValue, unit])).toEqual(expected);
});

test('a device is recognised by its code, or by the pattern from the server', () => {
  const known = covertSupportDeviceDatas([
    { id: 1, deviceModelCode: 'LD-1', extData: 'no JSON' },
    { id: 2, deviceModel: '测距仪', deviceModelCode: 'other', extData: '{"nameReg":"^LD","serviceUUID":"FFF0"}' },
    { id: 3, extData: { nameReg: '(' } },
  ]);
  const found = (name: string) => findDeviceDatas(name, known).map(({ deviceConfig }) => deviceConfig.id);
  // `LD-1` fits the code of the first record and the pattern of the second. `other` finds nothing,
  // because a pattern replaces the code.
  expect(['LD-1', 'ld520', 'XLD', '', 'other'].map(found)).toEqual([[1, 2], [2], [], [], []]);
  expect(known.map(({ name, point }) => [name, point.service, point.characteristic])).toEqual([
    ['默认设备', 'FFE0', 'FFE1'],
    ['测距仪', 'FFF0', 'FFE1'],
    ['默认设备', 'FFE0', 'FFE1'],
  ]);
});
