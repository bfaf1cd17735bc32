/*
 * Builds bill forms from the real field functions, changes their fields by key, and checks the
 * values and refusals that loadData returns. Most tests start with open, which joins the section,
 * site, model and people fields over one info object, while the deadline and chooser tests make
 * smaller forms. The fields read the tenant settings and the last place while they are made, so a
 * test has to save both before it builds its form. A form keeps its state between choices, so the
 * order of steps within a test matters.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { type ComponentProps, createElement, type ReactElement } from 'react';
import { PSK_STD_DATA } from '#/core/constants';
import { dayFromToday } from '#/core/days';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { type Field, type Form, FormField, markUserSet } from '#/forms/engine';
import { makeForm } from '#/forms/engine/useForm';
import type { RelevantModelRow } from '#/forms/rows/linkRows';
import type { BillFeature, CreateInfo } from '../..';
import { rememberPlace } from '../../lastPlace';
import { deadlineField } from './deadlineField';
import { problemPeople } from './peopleFields';
import { modelField, segmentField, siteField } from './placeFields';
import { usualPeopleAt } from './usualPeople';

// Settings live in the shared storage, so without this reset a hidden row of one test would still
// be hidden in the next.
beforeEach(() => storage.saveCustomConfig({}));

type ModelRowProps = ComponentProps<typeof RelevantModelRow>;

const building = (id: number, segmentId: number) => ({ id, name: `${id}号楼`, segmentId });
const person = (userId: number, userName: string) => ({ userId, userName });

/**
 * Section 2 has one building, which can be chosen automatically, while section 1 has two and
 * leaves the choice open. The usual people are 41 and 51 for section 1, and 42 and 52 for building
 * 12. Building 13 has none.
 */
const info = (bill: Partial<CreateInfo['bill']> = {}): CreateInfo => ({
  bill: { inspectionType: 'inspection', ...bill },
  beginsAtLast: true,
  photos: [],
  buildings: [building(11, 1), building(12, 1), building(13, 2)],
  segments: [
    { id: 1, name: '一标段', buildingIds: '11,12' },
    { id: 2, name: '二标段', buildingIds: '13' },
  ],
  settingPersons: [
    { segmentId: 1, responsibleUserId: 41, responsibleUserName: '李工', reviewers: [person(51, '王监')] },
    { buildingId: 12, responsibleUserId: 42, responsibleUserName: '赵工', reviewers: [person(52, '钱监')] },
  ],
  constructionCompanies: [{ id: 200, name: '建工一公司' }],
});

/**
 * Config is passed as a function and not as its result, so that each form sees the settings saved
 * just before it is made.
 */
const feature = {
  topics: PSK_STD_DATA.QUALITY,
  config: TenantCustomConfig.qualityCustomConfig,
  inspector: '检查单位',
} as BillFeature;
const sourceOf = (form: Form, bill?: Partial<CreateInfo['bill']>) => ({ feature, info: info(bill), form });

const open = (bill?: Partial<CreateInfo['bill']>, more?: Partial<CreateInfo>, lastBuilding?: { id: number }) => {
  const form = makeForm((made) => {
    const source = sourceOf(made, bill);
    // Has to come before the fields are made, because they take the arrays out of info at once and
    // would otherwise keep the default ones.
    Object.assign(source.info, more);
    const { settingPersons } = source.info;
    const people = problemPeople(source, (place) => usualPeopleAt(settingPersons, 'inspection', place));
    return [segmentField(source), siteField(source, { lastBuilding }), modelField(source, {}), ...people];
  });
  const choose = (dataKey: string, value: unknown) => {
    // A mistyped key fails here with its name instead of leaving the form unchanged.
    const field = form.find(dataKey);
    if (!field) throw new Error(`no field ${dataKey}`);
    form.change(field, value, true);
  };
  return { form, choose, values: () => form.loadData().values };
};

test('the building follows the section, and the people follow the place until the user has chosen some', () => {
  const { choose, values } = open();
  choose('segment', { id: 2, name: '二标段' });
  expect(values()).toMatchObject({ buildingId: 13 });
  // Building 13 is not in section 1, and with 11 and 12 on offer none is chosen. The people of the
  // section apply as long as there is no building.
  choose('segment', { id: 1, name: '一标段' });
  expect(values()).toMatchObject({ buildingId: undefined, responsibleUserId: 41, reviewers: [person(51, '王监')] });
  // Nobody is usual in section 2, so the reviewers filled in for section 1 have to go.
  choose('segment', { id: 2, name: '二标段' });
  expect(values()).not.toHaveProperty('reviewers');
  choose('segment', { id: 1, name: '一标段' });

  // Firm 200 is in the list, so it is set along with person 61. At building 12 this person stays
  // although 42 is usual there, while the reviewers, which the user has not chosen, change from 51
  // to 52.
  choose('responsible', [{ userId: 61, userName: '王五', deptId: 200 }]);
  choose('site', { selectedBuilding: building(12, 1) });
  expect(values()).toMatchObject({
    responsibleUserId: 61,
    constructionCompanyId: 200,
    reviewers: [person(52, '钱监')],
  });
});

test('choosing a building first sets its section, and choosing a person of another firm sets that firm', () => {
  const { choose, values } = open();
  choose('site', { selectedBuilding: building(13, 2) });
  expect(values()).toMatchObject({ segmentId: 2, buildingId: 13 });

  // Firm 300 is not in the list of firms, but the user has not chosen a firm yet, so it is taken
  // from the person.
  choose('responsible', [{ userId: 51, userName: '王监', deptId: 300, coperationName: '监理公司' }]);
  expect(values()).toMatchObject({ constructionCompanyId: 300, constructionCompanyName: '监理公司' });
  // Now the firm is the user's own choice, and the same person with the unlisted firm 300 no
  // longer replaces it.
  choose('firm', { id: 200, name: '建工一公司' });
  choose('responsible', [{ userId: 51, userName: '王监', deptId: 300, coperationName: '监理公司' }]);
  expect(values()).toMatchObject({ constructionCompanyId: 200, responsibleUserId: 51 });
});

test.each(['responsible', 'reviewers'])('users can choose themselves as %s', (dataKey) => {
  // Stops the press from opening the chooser page and records the call. The chooser's parameters
  // are its third argument.
  const open = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);
  const form = makeForm((made) => problemPeople(sourceOf(made), () => undefined));
  render(createElement(FormField, { form, dataKey }));
  fireEvent.press(screen.getByText(/^请选择/), { preventDefault: () => undefined });
  expect(open.mock.lastCall?.[2]).toMatchObject({ showOrgs: true, hideUsers: [] });
  open.mockRestore();
});

test.each([
  ['the only building is sent', { segmentId: 2 }, { buildingId: 13 }],
  ['none of several buildings is chosen', { segmentId: 1 }, { buildingId: undefined }],
  [
    'the building of the model element stays',
    { segmentId: 1, buildingId: 12, elementId: 'e1' },
    { buildingId: 12, elementId: 'e1' },
  ],
])('if the place is hidden and optional, %s', (_name, bill, expected) => {
  // Saved before open, because the site field decides while it is made whether the last place may
  // be preselected.
  storage.saveCustomConfig({ qualityConfig: { form: { site: { show: false } } } });
  const { form, values } = open(bill);
  expect(values()).toMatchObject(expected);
  // Hidden does not mean absent: the field stays in the form and still sends its building.
  expect(form.drawnField(form.find('site') as Field)?.visible).toBe(false);
  expect(form.loadData().valids).not.toContain('您还未选择部位！');
});

test('without sections the hidden field is not required, and the only building of the project is chosen', () => {
  // With no sections at all, the site field looks through all buildings of the project, here just
  // 11.
  const nowhere = { segments: [], buildings: [building(11, 0)] };
  expect(open({}, nowhere).form.loadData().valids).toContain('您还未选择标段！');
  // The section stops being required only if both hold: there are no sections and the row is
  // hidden. The check above shows that an empty list alone is not enough.
  storage.saveCustomConfig({ commonConfig: { form: { segments: { show: false } } } });
  const { form, values } = open({}, nowhere);
  expect(values()).toMatchObject({ buildingId: 11 });
  expect(form.loadData().valids).not.toContain('您还未选择标段！');
});

test('an element of a model is only removed with its building if another one is chosen', () => {
  const { choose, values } = open({ segmentId: 1, buildingId: 12, elementId: 'e1' });
  // Clearing the site leaves no building to compare with, so the element stays. Building 11 below
  // differs from the element's building 12 and removes it.
  choose('site', undefined);
  expect(values()).toMatchObject({ elementId: 'e1' });
  choose('site', { selectedBuilding: building(11, 1) });
  expect(values()).not.toHaveProperty('elementId');
});

test('the floor follows the chosen element, unless the user has chosen one', () => {
  const start = (bill?: Partial<CreateInfo['bill']>) => {
    const { form, choose, values } = open({ segmentId: 1, buildingId: 12, ...bill });
    const link = (elementId: string, floorId?: number) => {
      const field = form.find('model') as Field;
      // Calls render directly and takes the handler from the row's props, because the floor is set
      // by that handler and not by changing the model field alone.
      const row = field.render?.(field, (value) => choose('model', value), 'model') as ReactElement<ModelRowProps>;
      row.props.onSelectChange?.({ elementId, floorId, floorName: `${floorId}层`, buildingId: 12 });
      return values().floorId;
    };
    return { form, choose, link, values };
  };
  const { form, choose, link } = start();
  choose('site', { selectedBuilding: building(12, 1) });
  // The calls build on each other. Floor 2 replaces floor 1, since an element had set it.
  // Confirming e2 without a floor keeps 2, but the other element e3 without a floor clears it.
  expect([link('e1', 1), link('e2', 2), link('e2'), link('e3'), link('e1', 1)]).toEqual([1, 2, 2, undefined, 1]);
  const restored = start();
  // The new form has no memory of which floor came from an element. It derives this from the
  // restored element e1 on floor 1, so floor 1 may still be replaced.
  restored.form.restore(JSON.parse(JSON.stringify(form.toRecord())));
  expect(restored.link('e2', 2)).toBe(2);
  // Floor 3 differs from the one the element had set and is the user's choice, so linking e2 does
  // not change it.
  choose('site', { selectedBuilding: building(12, 1), selectedFloor: { id: 3, name: '3层' } });
  expect(link('e2', 2)).toBe(3);

  // This floor and room come from the bill and not from the user. An element on the same floor
  // keeps room 101, and one on floor 2 replaces both.
  const next = start({ floorId: 1, floorName: '1层', roomId: 101, roomName: '101' });
  expect([next.link('e1', 1), next.values().roomId]).toEqual([1, 101]);
  expect([next.link('e2', 2), next.values().roomId]).toEqual([2, undefined]);
});

test.each<[string, last: number | undefined, beginsAtLast: boolean, expected: number | undefined]>([
  ['as in the newest bill of any kind', 11, true, 11],
  ['as in the last bill of the same kind, if the newest one belongs to another section', 13, true, 12],
  ['none, if the bill does not start at the last place', 11, false, undefined],
])('the building of a chosen section: %s', (_name, buildingId, beginsAtLast, expected) => {
  // Saved before open, because the site field reads the last place once. That building is tried
  // first, then 12, and a building outside the chosen section is passed over, as 13 is here.
  rememberPlace({ buildingId });
  const { choose, values } = open({}, { beginsAtLast }, { id: 12 });
  choose('segment', { id: 1, name: '一标段' });
  expect(values().buildingId).toBe(expected);
});

test.each<[string, choices: [string, unknown][], firm: number | undefined, person: number | undefined]>([
  ['a chosen person stays, with the firm', [['responsible', [{ userId: 61, deptId: 201 }]]], 201, 61],
  [
    'a chosen firm stays, without a person of another firm',
    [['firm', { id: 201, name: '建工二公司' }]],
    201,
    undefined,
  ],
  ['automatic choices are replaced or cleared', [], undefined, undefined],
])('when the place changes, %s', (_name, choices, firm, person) => {
  // Building 11 gets person 41 and building 12 gets person 42, both with firm 200.
  const settingPersons = [11, 12].map((buildingId) => ({
    buildingId,
    constructionCompanyId: 200,
    responsibleUserId: buildingId + 30,
  }));
  const constructionCompanies = [{ id: 200 }, { id: 201 }] as CreateInfo['constructionCompanies'];
  const { form, choose, values } = open({}, { settingPersons, constructionCompanies });
  choose('site', { selectedBuilding: building(11, 1) });
  expect(values()).toMatchObject({ constructionCompanyId: 200, responsibleUserId: 41 });
  for (const [dataKey, value] of choices) choose(dataKey, value);
  // Changing the firm by key does not run the row's handler, which would remove a person of
  // another firm, so the test clears the person itself.
  if (firm && !person) form.setValue('responsible', []);
  choose('site', { selectedBuilding: building(12, 1) });
  // Nothing is usual at building 13, so the automatic firm and person are cleared, not just
  // replaced.
  if (!firm) choose('site', { selectedBuilding: building(13, 2) });
  const { constructionCompanyId, responsibleUserId } = values();
  expect([constructionCompanyId, responsibleUserId]).toEqual([firm, person]);
  expect(form.loadData().valids.includes('您还未选择责任单位！')).toBe(!firm);
});

test('a stored bill keeps its place and its people, whatever is usual there', () => {
  // Building 99 is not in the project's list and 41 is the usual person of section 1, so any
  // automatic choice would show up as a change.
  const stored = {
    segmentId: 1,
    segmentName: '一标段',
    buildingId: 99,
    buildingName: '旧楼',
    responsibleUserId: 61,
    responsibleUserName: '王五',
  };
  const { form, values } = open(stored);
  expect(values()).toMatchObject(stored);
  expect(form.isChanged()).toBe(false);
});

test.each([
  ['is required', undefined, '您还未选择整改期限!'],
  ['must not be in the past', -1, '整改期限不能早于当前日期！'],
  ['may be today', 0, undefined],
])('a deadline %s', (_name, days, refusal) => {
  const lastRectificationDate = days === undefined ? undefined : dayFromToday(days).getTime();
  // Without the switch a rectification is always needed, so a missing deadline is refused.
  const form = makeForm((made) => [deadlineField(sourceOf(made, { lastRectificationDate }), { hasSwitch: false })]);
  expect(form.loadData().valids[0]).toBe(refusal);
});

test('a bill that starts with the firm of the last one does not get a person of the firm that is usual there', () => {
  // Building 11 gets firm 200 with person 41, and building 12 gets firm 201 with person 42. The
  // bill starts at 11 with firm 201, so 41 does not fit, but 42 does after the move.
  const settingPersons = [11, 12].map((buildingId) => ({
    buildingId,
    constructionCompanyId: buildingId + 189,
    responsibleUserId: buildingId + 30,
  }));
  const { choose, values } = open({ segmentId: 1, buildingId: 11, constructionCompanyId: 201 }, { settingPersons });
  const chosen = () => [values().constructionCompanyId, values().responsibleUserId];
  expect(chosen()).toEqual([201, undefined]);
  choose('site', { selectedBuilding: building(12, 1) });
  expect(chosen()).toEqual([201, 42]);
});

test('a form that is opened again has the present deadline of its bill if the user has not changed it', () => {
  const open = (days: number) => {
    const bill = { id: 9, flawLevel: 'MAJOR', lastRectificationDate: dayFromToday(days).getTime() } as const;
    const form = makeForm((made) => markUserSet([deadlineField(sourceOf(made, bill), { hasSwitch: false })]));
    // Drawing the field lets the view report automatic choices, which must not count as changes by
    // the user.
    render(createElement(FormField, { form, dataKey: 'rectification' }));
    return form;
  };
  const kept = open(3).toRecord();
  const later = open(9);
  // The record was made with a deadline in 3 days and goes into a form whose bill now says 9. The
  // bill's date has to win.
  later.restore(JSON.parse(JSON.stringify(kept)));
  expect(later.loadData().values).toMatchObject({
    flawLevel: 'MAJOR',
    lastRectificationDate: dayFromToday(9).getTime(),
  });
});
