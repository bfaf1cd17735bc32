/*
 * Checks which values the fields of a safety bill fill in by themselves and which they leave
 * alone. `open` makes a form from the fields with two buildings, one section and two firms, and
 * `choose` then changes single fields. The import of the browser storage stands first, so it is
 * evaluated before the modules that use `storage`.
 */
import '#/platform/testing/browserStorage';
import type { CreateInfo } from '#/bills';
import { dayFromToday } from '#/core/days';
import { storage } from '#/core/session';
import { makeForm } from '#/forms/engine/useForm';
import { safety } from '../settings/safety';
import { safetyFields } from './safetyFields';
import { rememberCommended } from './usualPeople';

const site = { addressCode: 'Tellan_Safety_Address_Job', segmentId: 1 };
const buildings = [11, 12].map((id) => ({ id, name: `${id}号楼`, segmentId: 1 }));

/**
 * `builder` becomes the `deptId` of the section. Without it, no firm can be found through the
 * section.
 */
const open = (bill: Partial<CreateInfo['bill']>, builder?: number) => {
  const info: CreateInfo = {
    bill: { inspectionType: 'practice', ...site, ...bill },
    photos: [],
    buildings,
    segments: [{ id: 1, name: '一标段', buildingIds: '11,12', deptId: builder }],
    settingPersons: [],
    constructionCompanies: [200, 201].map((id) => ({ id, name: `${id}公司` })),
  };
  const form = makeForm((made) => safetyFields({ feature: safety, info, form: made }, {}));
  const choose = (dataKey: string, value: unknown) => form.change(form.find(dataKey) as never, value, true);
  const values = () => form.loadData().values;
  return { choose, values, firm: () => values().constructionCompanyId, problems: () => form.loadData().valids };
};

test('good practice names the firm that was commended last in the building, unless the bill or the user names another', () => {
  storage.saveProject('2001', '滨江花园一期');
  rememberCommended({ buildingId: 12, constructionCompanyId: 201, constructionCompanyName: '201公司' });
  // A new bill is loaded with the first firm.
  const fresh = open({ buildingId: 12, constructionCompanyId: 200 });
  // The bill has no id, so its loaded firm 200 is dropped and the remembered firm 201 of building
  // 12 takes its place.
  expect(fresh.firm()).toBe(201);
  fresh.choose('site', { selectedBuilding: buildings[0] });
  // Building 11 has no remembered firm and the section has no builder, so the first firm of the
  // list is used.
  expect(fresh.firm()).toBe(200);
  fresh.choose('firm', { id: 200, name: '200公司' });
  fresh.choose('site', { selectedBuilding: buildings[1] });
  // The user has picked 200 by hand, so the return to building 12 does not bring back 201.
  expect(fresh.firm()).toBe(200);

  // This bill has an id, so its own firm stays.
  expect(open({ id: 9, buildingId: 12, constructionCompanyId: 200 }).firm()).toBe(200);
  // If no firm was commended yet, it is the one that builds the section.
  expect(open({ buildingId: 11 }, 201).firm()).toBe(201);
});

test('a hazard names the firm that builds its section, and a deadline in the past is refused in its row', () => {
  const lastRectificationDate = dayFromToday(-1).getTime();
  const hazard = open({ inspectionType: 'inspection', buildingId: 11, lastRectificationDate }, 201);
  // `settingPersons` is empty, so the firm comes from the section's `deptId`, 201.
  expect(hazard.firm()).toBe(201);
  expect(hazard.problems()).toContain('整改期限不能早于当前日期！');
});

test('a stored bill of the workers’ quarters keeps its building until the user chooses another location', () => {
  const [quarters, office] = ['Living', 'Office'].map((area) => `Tellan_Safety_Address_${area}`);
  const place = { addressCode: quarters, buildingId: 12, buildingName: '12号楼', floorId: 31, floorName: '3层' };
  const stored = open({ id: 9, inspectionType: 'inspection', ...place });
  expect(stored.values()).toMatchObject(place);
  stored.choose('location', { code: office, name: '办公区' });
  expect(stored.values()).toMatchObject({ addressCode: office, buildingId: undefined });
});
