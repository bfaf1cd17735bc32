/*
 * Runs `toHazardItems` on a small catalogue that mixes numeric and text ids and lists children
 * before their parents.
 */
import '#/platform/testing/browserStorage';
import { toHazardItems } from './hazardCatalogue';

test('the hazard type of a catalogue item is its group at the top, at any depth and in any order', () => {
  const items = toHazardItems([
    { id: 31, type: 'item', catalogId: '20', name: '临边防护' },
    { id: 20, type: 'catalog', parentId: 10, name: '洞口与临边' },
    { id: 10, type: 'catalog', parentId: null, name: '高处坠落' },
    { id: 32, type: 'item', catalogId: 99, name: '无主项' },
  ]);
  // Group 99 does not exist, so the last item has no type but keeps 99 as its parent.
  expect(items.map(({ name, type, parentId }) => [name, type, parentId])).toEqual([
    ['临边防护', '高处坠落', '20'],
    ['洞口与临边', '高处坠落', 10],
    ['高处坠落', '高处坠落', null],
    ['无主项', undefined, 99],
  ]);
});
