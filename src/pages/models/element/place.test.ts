/*
 * Checks how a touch on a model becomes the chosen element, and how consecutive messages from the
 * viewer are merged. The first part compares each selection with one earlier place; the second
 * feeds messages in both orders.
 */
import type { PlacedFile } from './params';
import { chosenElement, nextSelection, type Selection } from './place';

/**
 * The earlier place has a name, a point and a section, so each row can show which of them survive
 * the new selection.
 */
const before: PlacedFile = {
  kdocFileId: 'F1',
  elementId: 'E1',
  elementName: '外墙',
  markerInfo: { position: { eye: 1, sectionBoxState: 'cut' }, positionCoordinate: { x: 1 } },
};

// `toMatchObject` compares only the fields that a row lists. In the last row the explicit null
// matters: the key is present, so the earlier 'cut' is not copied over it.
test.each<[what: string, selection: Selection, chosen: object]>([
  [
    'the same element keeps its point and name',
    { elementId: 'E1' },
    { elementName: '外墙', markerInfo: { positionCoordinate: { x: 1 } } },
  ],
  [
    'another element gets neither',
    { elementId: 'E2', markerInfo: { positionCoordinate: {} } },
    { elementName: undefined, markerInfo: { positionCoordinate: undefined } },
  ],
  [
    'an element without a point gets the touched position',
    { elementId: 'E2', worldPosition: { x: 5 } },
    { markerInfo: { positionCoordinate: { x: 5 } } },
  ],
  [
    'the section through the model is kept',
    { elementId: 'E2', markerInfo: { position: { eye: 2 }, positionCoordinate: { x: 3 } } },
    { markerInfo: { position: { eye: 2, sectionBoxState: 'cut' }, positionCoordinate: { x: 3 } } },
  ],
  [
    'a position in the form of JSON is parsed',
    { elementId: 'E2', markerInfo: { position: '{"eye":2}', positionCoordinate: '{"x":3}' } },
    { markerInfo: { position: { eye: 2, sectionBoxState: 'cut' }, positionCoordinate: { x: 3 } } },
  ],
  [
    'the section is removed if the user has left the room',
    { elementId: 'E2', markerInfo: { position: { eye: 2, sectionBoxState: null } } },
    { markerInfo: { position: { eye: 2, sectionBoxState: null } } },
  ],
])('%s', (_what, selection, chosen) => expect(chosenElement(before, selection)).toMatchObject(chosen));

// The first message names E2 while the earlier place is E1, so nothing of E1 may remain in the
// merged result. An empty message has no element either, and therefore clears the selection.
test('the two messages of a touch make one selection in either order, and another element starts a new one', () => {
  const touched = { elementId: 'E2', worldPosition: { x: 5 } };
  const point = { elementId: 'E2', markerInfo: { positionCoordinate: { x: 3 } } };
  const both = { ...touched, ...point };
  expect(nextSelection(nextSelection(before, touched), point)).toEqual(both);
  expect(nextSelection(nextSelection(before, point), touched)).toEqual(both);
  expect(nextSelection(both, {})).toEqual({});
});
