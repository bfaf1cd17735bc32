import { buildingsOf, choicesIn, type Levels, type Segment, type Site, siteText } from './levels';

const buildings = [
  { id: 11, name: '1号楼', segmentIds: '3,7' },
  { id: 12, name: '2号楼', segmentId: 7 },
  { id: 13, name: '3号楼', segmentId: 3 },
];

test.each<[string, Segment | undefined, number[]]>([
  ['no segment', undefined, [11, 12, 13]],
  ['a segment of a list', { id: 7, buildingIds: '11,12' }, [11, 12]],
  ['an id as text', { id: '3', buildingIds: '11' }, [11, 13]],
  ['a segment without buildings', { id: 7, buildingIds: '' }, []],
  ['a segment whose buildings are not named', { id: 7, buildingIds: [] }, [11, 12]],
])('buildings for %s', (_what, segment, ids) => {
  expect(buildingsOf(buildings, segment).map(({ id }) => id)).toEqual(ids);
});

const unit = (id: number) => ({ id, name: `${id}单元` });
const floor = (id: number) => ({ id, name: `${id}层` });
const levels: Levels = {
  units: [unit(1), unit(2)],
  floors: [floor(21), floor(22), floor(23)],
  rooms: [
    { id: 301, name: '301', unitId: 1, floorId: 21 },
    { id: 302, name: '302', unitId: 2, floorId: 22 },
    { id: 303, name: '值班室' },
  ],
};

test.each<[string, Levels, Site, number[], number[]]>([
  ['floors wait for a unit', levels, {}, [], [303]],
  ['floors of other units are left out', levels, { selectedUnit: unit(1) }, [21, 23], [303]],
  ['rooms need their floor', levels, { selectedUnit: unit(1), selectedFloor: floor(21) }, [21, 23], [301, 303]],
  ['without units all floors show', { ...levels, units: [], rooms: [] }, {}, [21, 22, 23], []],
])('%s', (_what, all, site, floors, rooms) => {
  const choices = choicesIn(all, site);
  expect([choices.floors, choices.rooms].map((list) => list.map(({ id }) => id))).toEqual([floors, rooms]);
});

test('the text contains all levels of the place, down to the last chosen one', () => {
  expect(siteText({ selectedBuilding: { id: 1, name: '1号楼' }, selectedFloor: floor(3) })).toBe('1号楼-3层');
  expect(siteText({})).toBe('');
});
