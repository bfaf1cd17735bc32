import '#/platform/testing/browserStorage';
import { FilterPaneView } from '#/widgets/filter/FilterPaneView';
import { dateOption, floorOption } from './options';

const at = (day: number, hour = 0) => new Date(2027, 4, day, hour).getTime();
const range = (values: object) => dateOption.groupsOf({ ...values }, undefined)[0]?.items[0]?.items;

test('a range includes its last day, and the pane shows that day when it opens again', () => {
  const groups = dateOption.groupsOf({}, undefined);
  const [start, end] = groups[0]?.items[0]?.items ?? [];
  expect(dateOption.convert?.({ groups })).toEqual({ startDate: null, endDate: null });
  Object.assign(start ?? {}, { value: at(1) });
  Object.assign(end ?? {}, { value: at(3, 15) });
  const values = dateOption.convert?.({ groups });
  expect(values).toEqual({ startDate: '2027-05-01', endDate: '2027-05-04' });
  expect(range({ ...values })).toMatchObject([{ value: at(1) }, { value: at(3) }]);
});

test('floors are sent together with their buildings, in the same order', () => {
  const floor = (id: number) => ({ id, name: `${id}层` });
  const buildings = [
    { id: 11, name: '1号楼', floors: [floor(111), floor(112)] },
    { id: 12, name: '2号楼', floors: [floor(121)] },
  ] as Parameters<typeof floorOption.groupsOf>[1];
  const groups = floorOption.groupsOf({ floorIds: ['112', 121] }, buildings);
  expect(FilterPaneView.convertFilterData({ groups })).toEqual({ floorIds: [112, 121], buildingIds: [11, 12] });
});
