import type { PlacedFile } from './params';
import { chosenElement, nextSelection, type Selection } from './place';

const before: PlacedFile = {
  kdocFileId: 'F1',
  elementId: 'E1',
  elementName: '外墙',
  markerInfo: { position: { eye: 1, sectionBoxState: 'cut' }, positionCoordinate: { x: 1 } },
};

test.each<[what: string, selection: Selection, chosen: object]>([
  [
    'the same element keeps its point and name',
    { elementId: 'E1' },
    { elementName: '外墙', markerInfo: { positionCoordinate: { x: 1 } } },
  ],
  [
    'another one gets neither',
    { elementId: 'E2', markerInfo: { positionCoordinate: {} } },
    { elementName: undefined, markerInfo: { positionCoordinate: undefined } },
  ],
  [
    'an element without a point stands where it was touched',
    { elementId: 'E2', worldPosition: { x: 5 } },
    { markerInfo: { positionCoordinate: { x: 5 } } },
  ],
  [
    'what was cut away of the model stays cut away',
    { elementId: 'E2', markerInfo: { position: { eye: 2 }, positionCoordinate: { x: 3 } } },
    { markerInfo: { position: { eye: 2, sectionBoxState: 'cut' }, positionCoordinate: { x: 3 } } },
  ],
  [
    'a place that comes back as a text is read',
    { elementId: 'E2', markerInfo: { position: '{"eye":2}', positionCoordinate: '{"x":3}' } },
    { markerInfo: { position: { eye: 2, sectionBoxState: 'cut' }, positionCoordinate: { x: 3 } } },
  ],
  [
    'unless the user has left the room',
    { elementId: 'E2', markerInfo: { position: { eye: 2, sectionBoxState: null } } },
    { markerInfo: { position: { eye: 2, sectionBoxState: null } } },
  ],
])('%s', (_what, selection, chosen) => expect(chosenElement(before, selection)).toMatchObject(chosen));

test('the two messages of a touch make one selection in either order, and another element starts a new one', () => {
  const touched = { elementId: 'E2', worldPosition: { x: 5 } };
  const point = { elementId: 'E2', markerInfo: { positionCoordinate: { x: 3 } } };
  const both = { ...touched, ...point };
  expect(nextSelection(nextSelection(before, touched), point)).toEqual(both);
  expect(nextSelection(nextSelection(before, point), touched)).toEqual(both);
  expect(nextSelection(both, {})).toEqual({});
});
