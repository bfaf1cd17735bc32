/*
 * Draws rows and whole forms, acts on them as a user or another field would, and checks the text
 * on the screen and the values that the form would submit. A single row is drawn by choice, which
 * collects what the row reports, and a form by draw, which also hosts the sheets that rows open.
 * Where a row leads to another page, storage.pushNext is replaced by a spy, and the test calls the
 * callback from the page's parameters as that page would. Messages between fields are sent with
 * form.publish and observed with form.listen.
 */
import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import * as picker from '#/choosers/checkpoints/picker';
import { dayFromToday } from '#/core/days';
import { storage } from '#/core/session';
import { InOwnProject } from '#/platform/inOwnProject';
import { OverlayHost } from '#/widgets/overlay';
import { Toast } from '#/widgets/overlay/Toast';
import { ChoiceRow, type ChoiceRowProps, type ChoiceUse } from './choices/ChoiceRow';
import { choiceLine } from './choices/choiceLine';
import { loadMissingChoices } from './choices/useChoices';
import { RectificationDateView } from './deadline/RectificationDateView';
import { type Field, Form, FormFields, markUserSet } from './engine';
import { dayLine, textLine } from './plainFields';
import type { Coded } from './requests';
import * as requests from './requests';
import { RelevantBlueprintRow, RelevantModelRow } from './rows/linkRows';
import { viewField } from './viewField';

afterEach(() => act(Toast.hide));

interface Item {
  id: number | string;
  name?: string;
}

const one = { id: 1, name: '一标段' };
const two = { id: 2, name: '二标段' };

/**
 * Draws one row and returns the array that its reports are pushed to, so later reports appear in
 * it too. An automatic choice is wrapped as { isAutomatic: item } to tell it from a user's choice.
 * The callback stands after the spread, so props can't replace it.
 */
const choice = (props: Partial<ChoiceRowProps<Item> & ChoiceUse<Item>>) => {
  const reported: unknown[] = [];
  render(
    <ChoiceRow<Item>
      title="标段"
      {...props}
      selectCallback={(item, _force, isAutomatic) => reported.push(isAutomatic ? { isAutomatic: item } : item)}
    />,
  );
  return reported;
};

// Each case gives the props, the text that must be shown and the expected reports. A value of {
// id: '2' } matches the entry with the number 2, and the full entry is reported, since the field
// had only the id. A missing dataList means that the list isn't loaded, whereas an empty one means
// that there is nothing to choose, so the two show different texts.
test.each<[string, Partial<ChoiceRowProps<Item> & ChoiceUse<Item>>, string, unknown[]]>([
  ['the only entry fills an empty field', { dataList: [one], auto: 'single' }, '一标段', [{ isAutomatic: one }]],
  [
    'none of several entries is chosen automatically',
    { dataList: [one, two], auto: 'single', showRequired: true },
    '必填项',
    [],
  ],
  ['the form can name the initial entry', { dataList: [one, two], selectIndex: 1 }, '二标段', [{ isAutomatic: two }]],
  [
    'the first entry is chosen if the form wants it',
    { dataList: [one, two], auto: 'first' },
    '一标段',
    [{ isAutomatic: one }],
  ],
  [
    'a stored value stays even if the list lacks it',
    { dataList: [one], auto: 'single', value: { id: 9, name: '旧标段' } },
    '旧标段',
    [],
  ],
  ['an id may be a text or a number', { dataList: [one, two], value: { id: '2' } }, '二标段', [{ isAutomatic: two }]],
  ['a list that is not loaded yet', { showRequired: true }, '请选择（必填）', []],
  ['an empty list', { dataList: [], showEmptyTip: true }, '您需要去PC端添加标段数据', []],
])('a choice: %s', (_name, props, shown, expected) => {
  const reported = choice(props);
  expect(screen.getByText(shown)).toBeTruthy();
  expect(reported).toEqual(expected);
});

test('lists that failed to load say so, and one press on any of them reloads all', async () => {
  // The two rejections are used up by the first load of the two rows. The later calls get the
  // entries.
  const load = jest.fn().mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce(new Error('offline'));
  load.mockResolvedValue([one, two]);
  render(
    <>
      <ChoiceRow title="标段" load={load} />
      <ChoiceRow title="单体" load={load} />
    </>,
  );
  const [first] = await screen.findAllByText('加载失败，点击重试');
  fireEvent.press(first as (typeof screen)['root'], { preventDefault: () => undefined });
  // Two failed calls and one new call for each row make four, although only one row was pressed.
  await waitFor(() => expect(load).toHaveBeenCalledTimes(4));
  await waitFor(() => expect(screen.getAllByText('请选择')).toHaveLength(2));
});

test("a form below a page of another project doesn't load that project's entries", async () => {
  // The rejection applies to the first call even though it is set up last, because answers for a
  // single call go before the lasting one.
  const load = jest.fn().mockResolvedValue([one]).mockRejectedValueOnce(new Error('offline'));
  const form = (isInOwnProject: boolean) => (
    <InOwnProject value={isInOwnProject}>
      <ChoiceRow title="标段" load={load} />
    </InOwnProject>
  );
  render(form(true));
  await screen.findByText('加载失败，点击重试');
  // The row keeps its place in the tree, so it stays mounted with its failed list and only the
  // context value changes.
  screen.rerender(form(false));
  // A form of the other project does this.
  await act(async () => loadMissingChoices());
  // The general reload has skipped this row while its project isn't the current one. Once the
  // context is true again, the row loads its list without a press.
  expect(load).toHaveBeenCalledTimes(1);
  screen.rerender(form(true));
  expect(await screen.findByText('请选择')).toBeTruthy();
});

test('the place of a bill opens in the latest version of its drawing or model', () => {
  const open = jest.spyOn(storage, 'pushNext').mockImplementation();
  // Both places are stored with the version in which they were marked. These two properties must
  // not reach the opened page, or it would show that version instead of the latest.
  const version = { workspaceId: '501', versionIndex: 1 };
  const point = { ...version, drawingKdocFileId: 'F1', drawingName: '一层平面图' };
  const element = { ...version, kdocFileId: 'F2', elementId: 'E1', elementName: '外墙' };
  render(
    <>
      <RelevantBlueprintRow kind="quality" relevantBlueprint={point} />
      <RelevantModelRow kind="safety" relevantModel={element} />
    </>,
  );
  for (const name of ['一层平面图', '外墙']) {
    fireEvent.press(screen.getByText(name), { preventDefault: () => undefined });
    // The third argument of pushNext holds the page's parameters. If no page was opened,
    // relevantFile is undefined and the destructuring fails the test.
    const { workspaceId, versionIndex } = Object(open.mock.lastCall?.[2]).relevantFile;
    expect([workspaceId, versionIndex]).toEqual([undefined, undefined]);
  }
  open.mockRestore();
});

test.each([
  ['a sheet', undefined],
  ['a page of its own', () => storage.pushNext(null, 'TreeDataSelectPage')],
])('a press on a row with an empty list loads the list again and then opens %s', async (_name, open) => {
  // The open function in the table looks up storage.pushNext only when it is called, so it reaches
  // this spy although the table was built before.
  const push = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);
  // The first answer is for the drawing of the row, the second for the first press and the third
  // for the second press. Only the third has entries, so only the second press may open anything.
  const load = jest.fn().mockResolvedValueOnce([]).mockResolvedValueOnce([]).mockResolvedValue([one, two]);
  draw([{ dataKey: 'segment', render: () => <ChoiceRow title="标段" load={load} open={open} /> }]);
  for (const loads of [2, 3]) {
    fireEvent.press(await screen.findByText('您需要去PC端添加标段数据'), { preventDefault: () => undefined });
    await waitFor(() => expect(load).toHaveBeenCalledTimes(loads));
  }
  if (open) await waitFor(() => expect(push).toHaveBeenCalledTimes(1));
  else expect(await screen.findByText('一标段')).toBeTruthy();
});

// With an empty list, the row reports the value of none, here an empty object, so that the form
// learns that there is nothing to choose.
test.each([
  ['chooses the first entry', jest.fn().mockResolvedValue([one, two]), one],
  ['reports an empty list', jest.fn().mockResolvedValue([]), {}],
])('a hidden row %s', async (_name, load, expected) => {
  const reported = choice({ load, hidden: true, auto: 'first', none: {} as Item });
  await waitFor(() => expect(reported).toEqual([{ isAutomatic: expected }]));
  expect(screen.toJSON()).toBeNull();
});

// If the row stayed hidden, the user would have nothing to press for another try.
test('a hidden row is shown if its list fails to load', async () => {
  choice({ load: jest.fn().mockRejectedValue(new Error('offline')), hidden: true, auto: 'first' });
  expect(await screen.findByText('加载失败，点击重试')).toBeTruthy();
});

test("a read-only row doesn't change its value", () => {
  const reported = choice({ dataList: [one, two], value: two, editable: false });
  fireEvent.press(screen.getByText('二标段'));
  expect(reported).toEqual([]);
});

/**
 * Draws a form with fixed insets and the host for sheets, so that a sheet opened by a row can be
 * found through screen. After a second call, screen refers to the form drawn last.
 */
const draw = (fields: Field[]) => {
  const form = new Form(fields);
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <FormFields form={form} />
      <OverlayHost />
    </SafeAreaInsetsContext>,
  );
  return form;
};

test('a row offers the entries that belong to the choice above it', async () => {
  // The load function below reads above.value at the time of the call, so the test relies on the
  // form writing a new value into this same field object.
  const firms: Record<string, Item[]> = { supervision: [one], construction: [two] };
  const above: Field = { dataKey: 'type', value: 'supervision', convert: (type) => ({ type }) };
  const form = draw([
    above,
    {
      dataKey: 'firm',
      keyEx: ({ type }) => String(type),
      render: (field, change) => (
        <ChoiceRow<Item>
          value={field.value as Item}
          load={async () => firms[String(above.value)] ?? []}
          auto="single"
          selectCallback={change}
        />
      ),
    },
  ]);
  await screen.findByText('一标段');
  act(() => {
    // The firm has to be emptied as well, since a stored value stays even if the new list lacks
    // it. Then the only entry of the other list can fill the field.
    form.setValue('firm', undefined);
    form.setValue('type', 'construction');
  });
  expect(await screen.findByText('二标段')).toBeTruthy();
});

test("clearing a remembered choice that no longer exists doesn't count as a change", async () => {
  // The list has only gate, so the remembered shed is dropped. The form must still count as
  // unchanged, because the user has done nothing.
  const load = async () => [{ code: 'gate', name: '东门' }];
  const value = { code: 'shed', name: '工棚' };
  const form = draw([choiceLine({ title: '地点', load, names: ['code', 'name'], value, isRemembered: true })]);
  expect(await screen.findByText('请选择')).toBeTruthy();
  expect(form.isChanged()).toBe(false);
});

test('a date can be cleared only if the field allows it', () => {
  const value = dayFromToday(0).getTime();
  const form = draw([
    dayLine('recordDate', { title: '记录日期', value }),
    dayLine('openingTime', { title: '开盘日期', value, canClear: true }),
  ]);
  const press = (text: string) => fireEvent.press(screen.getByText(text), { preventDefault: () => undefined });
  press('记录日期');
  expect(screen.queryByText('清除')).toBeNull();
  // Closes the first sheet by confirming the same day, so that the buttons pressed next belong to
  // the second one.
  press('确定');
  press('开盘日期');
  press('清除');
  // A cleared date is submitted as null. JSON keeps null, while it would leave out a property that
  // is undefined.
  expect(form.loadData().values).toEqual({ recordDate: value, openingTime: null });
});

test('a number from a stored record is passed to the text field as text', () => {
  draw([textLine('quantity', { title: '数量', value: 3 as never })]);
  expect(screen.getByDisplayValue('3')).toBeTruthy();
});

test('chosen phrases are appended to the typed text, shown and submitted', () => {
  const form = draw([
    viewField('TextareaView', {
      dataKey: 'text',
      props: { title: '描述', dataSubKey: 'phrases', maxLength: 12 },
      convert: (text) => ({ text }),
    }),
  ]);
  fireEvent.changeText(screen.getByLabelText('描述'), '三层');
  // From here on, the typed text counts as saved, so the change found below can only come from the
  // phrases.
  act(() => form.markSaved());
  act(() => form.publish('phrases', [{ name: '露筋' }, { name: '蜂窝麻面和孔洞' }]));
  expect(form.isChanged()).toBe(true);
  // The limit of 12 counts the line breaks: 2 characters, a break, 2 characters, a break and 6
  // characters make 12. The last phrase has 7 characters and loses its final one.
  expect(screen.getByLabelText('描述')).toHaveDisplayValue('三层\n露筋\n蜂窝麻面和孔');
  expect(form.loadData().values).toEqual({ text: '三层\n露筋\n蜂窝麻面和孔' });
  act(() => form.publish('phrases', []));
  // The input must also follow a value that the form sets, not only what was typed into it.
  act(() => form.setValue('text', '三层'));
  expect(screen.getByLabelText('描述')).toHaveDisplayValue('三层');
});

test("the phrase of a new standard replaces the former one and keeps the user's text", () => {
  const form = draw([
    viewField('TextareaView', {
      dataKey: 'text',
      props: { title: '描述', dataSubKey: 'phrases' },
      convert: (text) => ({ text }),
    }),
  ]);
  // Sends the message of a newly chosen standard and returns the text that would be submitted. The
  // phrase is the one to insert, if there is one, and offered lists the phrases that the user
  // could pick, including that one.
  const standard = (phrase: string | undefined, ...others: string[]) => {
    act(() => form.publish('phrases', { phrase, offered: [...(phrase ? [phrase] : []), ...others] }));
    return form.loadData().values.text;
  };
  expect(standard('闭水试验')).toBe('闭水试验');
  expect(standard('梁底露筋')).toBe('梁底露筋');
  // A second thing is checked as well. Its standards still contain the phrase.
  expect(standard(undefined, '梁底露筋', '间距过大')).toBe('梁底露筋');
  // The inserted phrase is no longer among those offered, so it is taken out. As the user has
  // typed nothing, the text becomes empty.
  expect(standard(undefined, '蜂窝', '麻面')).toBe('');
  fireEvent.changeText(screen.getByLabelText('描述'), '三层东侧');
  expect(standard('梁底露筋')).toBe('三层东侧\n梁底露筋');
  fireEvent.changeText(screen.getByLabelText('描述'), '三层东侧\n梁底露筋两处');
  // The user has extended the inserted line, so it now counts as the user's own text. It stays,
  // and the new phrase gets a line of its own.
  expect(standard('闭水试验')).toBe('三层东侧\n梁底露筋两处\n闭水试验');
  // The user has removed the phrase, so it isn't added again for the same standard.
  fireEvent.changeText(screen.getByLabelText('描述'), '三层东侧');
  expect(standard(undefined, '闭水试验', '蜂窝')).toBe('三层东侧');
  expect(standard('闭水试验')).toBe('三层东侧');
});

// The phrase stands in the middle of the stored text, so a comparison of whole lines would not
// find it. None of the three messages may change the text, neither the one marked isKnown nor the
// last one, which offers the same phrase without that mark.
test("a stored text that contains a reworded phrase doesn't get the phrase again", () => {
  const reworded = '三层梁底露筋两处';
  const form = draw([
    viewField('TextareaView', { dataKey: 'text', value: reworded, props: { title: '描述', dataSubKey: 'phrases' } }),
  ]);
  for (const told of [
    { phrase: '梁底露筋', offered: ['梁底露筋'], isKnown: true },
    { phrase: undefined, offered: ['梁底露筋', '间距过大'] },
    { phrase: '梁底露筋', offered: ['梁底露筋'] },
  ]) {
    act(() => form.publish('phrases', told));
    expect(form.find('text')?.value).toBe(reworded);
  }
});

/**
 * The two subKey props name the topics through which a standard sets the field: level for the
 * severity and days for the period. The stored value calls the level flawLevel, while the
 * submitted one is the key of the chosen level.
 */
const deadline = (value: object, props: object = {}) =>
  viewField('RectificationDateView', {
    dataKey: 'rectification',
    value,
    props: { subKeyLevel: 'level', subKeyDate: 'days', allowClear: true, ...props },
    convert: ({ date, level }) => ({ date, level: level?.key }),
  });

const needed = { needRectification: true };

// With a dayOffset of 1, the day of the record counts as the first one: 3 days give 3 - 1 = 2 days
// from today. The number may arrive as text. A level or date that comes from a standard must not
// mark the form as changed.
test.each([
  ['a new form has the first level', {}, [], { level: 'GENERAL', date: undefined }],
  ['a stored level stays, even an unknown one', { flawLevel: 'OLD' }, [], { level: 'OLD', date: undefined }],
  [
    'a standard sets both',
    {},
    [
      ['level', 'MAJOR'],
      ['days', '3'],
    ],
    { level: 'MAJOR', date: dayFromToday(2) },
  ],
  ['0 days clear the deadline', { date: new Date() }, [['days', 0]], { level: 'GENERAL', date: undefined }],
])('a deadline: %s', async (_name, start, told, expected) => {
  const form = draw([deadline({ ...needed, ...start }, { configDateScope: { dayOffset: 1 } })]);
  act(() => told.forEach(([topic, data]) => void form.publish(String(topic), data)));
  await waitFor(() => expect(form.loadData().values).toEqual(expected));
  expect(form.isChanged()).toBe(false);
});

test('a deadline set before the levels are loaded does not choose a level that they lack', async () => {
  let answer = (_levels: Coded[]): void => undefined;
  // The promise hands its resolve function to answer at once, so the test decides when the levels
  // arrive. The spy has to be in place before the form is drawn.
  jest.spyOn(requests, 'loadDictionary').mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const form = draw([deadline(needed, { dicKey: 'levels' })]);
  act(() => form.publish('days', 3));
  // No level may be submitted while the list is still loading, since a built-in default such as
  // GENERAL might not be in it. The first loaded level fills the gap afterwards.
  expect(form.loadData().values).toEqual({ date: dayFromToday(3), level: undefined });
  await act(async () => answer([{ code: 'FIRST', name: '一级' }]));
  expect(form.loadData().values).toEqual({ date: dayFromToday(3), level: 'FIRST' });
});

test('a level that a standard sets before the levels are loaded gets its name from them', async () => {
  let answer = (_levels: Coded[]): void => undefined;
  jest.spyOn(requests, 'loadDictionary').mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const form = draw([deadline(needed, { dicKey: 'levels' })]);
  // Only the key is known at this point. It has to be kept until the list arrives, or the first
  // level would be chosen instead.
  act(() => form.publish('level', 'SECOND'));
  const levels = ['一级', '二级'].map((name, index) => ({ code: ['FIRST', 'SECOND'][index], name }));
  await act(async () => answer(levels));
  expect(form.find('rectification')?.value).toMatchObject({ level: { key: 'SECOND', name: '二级' } });
});

test('levels that load only after a failure replace the default one, but not a choice of the user', async () => {
  const load = jest.spyOn(requests, 'loadDictionary').mockRejectedValue(new Error('no network'));
  // Both forms fall back to the built-in levels after the failure. The presses below reach the
  // second form, because screen refers to the one drawn last.
  const [form, chosen] = [
    draw([deadline(needed, { dicKey: 'levels' })]),
    draw([deadline(needed, { dicKey: 'levels' })]),
  ];
  await waitFor(() => expect(chosen.loadData().values.level).toBe('GENERAL'));
  fireEvent.press(screen.getByText('一般'), { preventDefault: () => undefined });
  fireEvent.press(screen.getByText('重大'), { preventDefault: () => undefined });
  load.mockResolvedValue([{ code: 'FIRST', name: '一级' }]);
  await act(async () => loadMissingChoices());
  // One reload serves both forms. GENERAL was only a default and gives way to the first loaded
  // level, whereas MAJOR was chosen by the user and stays even though the loaded list lacks it.
  expect([form, chosen].map((one) => one.loadData().values.level)).toEqual(['FIRST', 'MAJOR']);
});

test('a standard never replaces a level that the user has set', () => {
  const form = draw([deadline(needed)]);
  const level = (standard: string | null) => {
    act(() => form.publish('level', standard));
    return form.loadData().values.level;
  };
  expect(level('LARGER')).toBe('LARGER');
  // A standard without a level takes back the one that the former standard had set, so the default
  // returns. After the user's choice below, neither null nor another level has an effect.
  expect(level(null)).toBe('GENERAL');
  fireEvent.press(screen.getByText('一般'), { preventDefault: () => undefined });
  fireEvent.press(screen.getByText('重大'), { preventDefault: () => undefined });
  expect(level(null)).toBe('MAJOR');
  expect(level('LARGER')).toBe('MAJOR');
});

test('a standard fills only the fields that a stored record has left empty', () => {
  const date = dayFromToday(9);
  // markUserSet makes the stored date count as the user's, so the 3 days don't replace the date 9
  // days ahead. The level was empty in the record and can still be filled.
  const form = draw(markUserSet([deadline({ ...needed, date })]));
  act(() => form.publish('level', 'MAJOR'));
  act(() => form.publish('days', 3));
  expect(form.loadData().values).toEqual({ date, level: 'MAJOR' });
});

test('a restored form still distinguishes what a standard has set from what the user has set', () => {
  const phrases = () => viewField('TextareaView', { dataKey: 'text', props: { title: '描述', dataSubKey: 'phrases' } });
  const first = draw([phrases(), deadline(needed)]);
  act(() => first.publish('phrases', { phrase: '闭水试验', offered: ['闭水试验'] }));
  fireEvent.press(screen.getByText('一般'), { preventDefault: () => undefined });
  fireEvent.press(screen.getByText('重大'), { preventDefault: () => undefined });
  // The trip through JSON shows that the record needs nothing that text can't hold, such as
  // functions or shared objects.
  const kept = JSON.parse(JSON.stringify(first.toRecord()));

  const later = draw([phrases(), deadline(needed)]);
  act(() => later.restore(kept));
  // The restored phrase is known to come from a standard, so the new phrase replaces it instead of
  // being added below. The level was set by the user, so LARGER is ignored.
  act(() => later.publish('phrases', { phrase: '梁底露筋', offered: ['梁底露筋'] }));
  act(() => later.publish('level', 'LARGER'));
  expect(later.find('text')?.value).toBe('梁底露筋');
  expect(later.loadData().values.level).toBe('MAJOR');
});

test('without its switch, the deadline is shown only if rectification is needed', () => {
  const { toJSON } = render(<RectificationDateView rectificationData={{}} />);
  expect(toJSON()).toBeNull();
});

test("people in a read-only field can't be chosen or removed, and a removal goes by id", () => {
  // The first two entries have the same id, once as a number and once as text. Removing one
  // therefore removes both, and only the third is left.
  const people = [
    { userId: 7, userName: '王监' },
    { userId: '7', userName: '王监（副本）' },
    { userId: 8, userName: '赵工' },
  ];
  const record = (dataKey: string, editable: boolean) =>
    viewField('SelectNotifyUserView', {
      dataKey,
      value: people,
      props: { title: dataKey, editable },
      convert: (v) => ({ [dataKey]: v }),
    });
  const form = draw([record('只读', false), record('可改', true)]);
  expect(screen.getAllByText('赵工')).toHaveLength(2);
  // This query fails if it finds more than one match, so it also proves that the read-only field
  // has no button for removal.
  fireEvent.press(screen.getByLabelText('删除 王监'));
  expect(form.loadData().values).toEqual({ 只读: people, 可改: [people[2]] });
});

test('a person chosen again keeps the data that the form has, except for a person of another unit', () => {
  // The form knows coperationCorpId, which the page for choosing people doesn't return below.
  const known = { userId: 41, userName: '李工', deptId: 200, coperationCorpId: 21 };
  const form = draw([
    viewField('SelectOrgUsersView', {
      dataKey: 'person',
      value: [known],
      props: { single: true, required: true },
      convert: Object,
    }),
  ]);
  const push = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);
  fireEvent.press(screen.getByText('李工'), { preventDefault: () => undefined });
  const { callback } = Object(push.mock.lastCall?.[2]) as { callback: (people: object[]) => void };
  // Answers as the opened page would, with the id as text and under other property names than the
  // form uses. With the same unit, 200, the known object is kept whole; with unit 300, its data
  // would be wrong, so a new entry is built.
  const answer = (deptId: number) => {
    act(() => callback([{ id: '41', name: '李工', deptId }]));
    return form.find('person')?.value;
  };
  expect(answer(200)).toEqual([known]);
  expect(answer(300)).toEqual([expect.objectContaining({ userId: '41', deptId: 300 })]);
});

test('typing a checkpoint notifies the other fields only when the standard changes', () => {
  const publish = jest.fn();
  const field = viewField('QualityCheckPointView', {
    dataKey: 'point',
    value: { id: 12, name: '钢筋' },
    props: { businessTypeId: 5 },
    convert: (v) => ({ ...v }),
  });
  const form = draw([field]);
  form.listen('standard.quality.data', publish);
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('质检项目'), text);
  expect(publish).not.toHaveBeenCalled();
  type('钢筋保');
  type('钢筋保护');
  expect(form.loadData().values).toMatchObject({ id: 0, name: '钢筋保护' });
  // Two edits cause one message: the first one leaves the standard and sets the id to 0, and the
  // second changes nothing for the other fields. The empty object tells them that there is no
  // standard now.
  expect(publish.mock.calls).toEqual([[[{}]]]);
  type('钢筋');
  // Typing the exact name again brings back id 12, which is a change of the standard and so the
  // second message.
  expect(form.loadData().values).toMatchObject({ id: 12, name: '钢筋' });
  expect(publish).toHaveBeenCalledTimes(2);

  // Choosing the same checkpoint again offers its phrases and changes nothing else.
  const again = jest.fn();
  form.listen('standard.quality.data.again', again);
  // Sets the checkpoint as a user's change before the same one is chosen on the page.
  act(() => form.change(field, { id: 12, name: '钢筋' }, true));
  const push = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);
  fireEvent.press(screen.getByLabelText('选择质检项目'));
  const { callback } = Object(push.mock.lastCall?.[2]) as { callback: (point: object) => void };
  const entry = { id: 12, name: '钢筋', description: '露筋' };
  act(() => callback(entry));
  expect(again).toHaveBeenCalledWith([entry]);
  expect(publish).toHaveBeenCalledTimes(2);

  // The form may also set another checkpoint itself.
  act(() => form.setValue('point', { id: 13, name: '模板' }));
  type('模板支');
  type('模板');
  expect(form.loadData().values).toMatchObject({ id: 13, name: '模板' });
});

test('the name of a stored checkpoint that is changed and corrected again brings back its standard', async () => {
  const standard = { id: 12, name: '钢筋', description: '露筋', flawLevel: 'MAJOR' };
  const load = jest.spyOn(picker, 'loadCheckpoints').mockResolvedValue([standard]);
  const form = draw([viewField('QualityCheckPointView', { dataKey: 'point', value: { id: 12, name: '钢筋' } })]);
  // Waits for the request that the field makes when it is drawn. The stored value has only the id
  // and the name, so the full standard is known only after this.
  await act(async () => void (await load.mock.results[0]?.value));
  const publish = jest.fn();
  form.listen('standard.quality.data', publish);
  for (const name of ['钢筋保', '钢筋']) fireEvent.changeText(screen.getByLabelText('质检项目'), name);
  // The wrong name withdraws the standard, and the corrected one publishes the loaded entry with
  // its description and level.
  expect(publish.mock.calls).toEqual([[[{}]], [[standard]]]);
  load.mockRestore();
});

test('items set their hazard type, and choosing another type asks before it removes items', async () => {
  const kinds = ['高处作业', '临时用电'].map((name, index) => ({ code: `k${index}`, name }));
  // An item refers to its type by name and not by code, so this one belongs to k0. That is how the
  // form gets a typeData that the stored value lacks.
  const edge = { id: 1, name: '临边防护', type: '高处作业', flawLevel: 'GENERAL' };
  const field = viewField('SafetyDefectSelectView', {
    dataKey: 'hazard',
    value: { selectedList: [edge] },
    props: { findsType: true, mainProps: { dataList: kinds } },
    convert: Object,
  });
  const form = draw([field]);
  expect(form.loadData().values).toMatchObject({ typeData: kinds[0], selectedList: [edge] });

  fireEvent.press(screen.getByText('隐患类型'), { preventDefault: () => undefined });
  fireEvent.press(screen.getByRole('radio', { name: '临时用电' }), { preventDefault: () => undefined });
  // Nothing changes until the user confirms the removal, because the chosen item doesn't belong to
  // the new type.
  expect(form.loadData().values).toMatchObject({ typeData: kinds[0], selectedList: [edge] });
  fireEvent.press(screen.getByText('移除'), { preventDefault: () => undefined });
  await waitFor(() => expect(form.loadData().values).toMatchObject({ typeData: kinds[1], selectedList: [] }));
});

test('a hazard type that was derived from the items does not stay if they are replaced by items of an unknown type', () => {
  const edge = { id: 1, name: '临边防护', type: '高处作业' };
  const cable = { id: 2, name: '电缆敷设', type: '临时用电' };
  // The list of types has only k0, so the type of the second item can't be found in it.
  const form = draw([
    viewField('SafetyDefectSelectView', {
      dataKey: 'hazard',
      value: { selectedList: [edge] },
      props: { findsType: true, mainProps: { dataList: [{ code: 'k0', name: '高处作业' }] } },
      convert: Object,
    }),
  ]);
  const push = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);
  fireEvent.press(screen.getByText('检查项'), { preventDefault: () => undefined });
  const { callback } = Object(push.mock.lastCall?.[2]) as { callback: (items: object[]) => void };
  act(() => callback([cable]));
  // Keeping k0 would submit a type that doesn't fit the new item, so typeData is emptied.
  // isTypeFound records that the type came from the items, and the first item brings k0 back
  // below.
  expect(form.loadData().values).toEqual({ typeData: undefined, selectedList: [cable], isTypeFound: true });
  act(() => callback([edge]));
  expect(form.loadData().values).toMatchObject({ typeData: { code: 'k0' }, selectedList: [edge] });
});

test('another hazard type also removes stored items whose own type is not loaded yet', async () => {
  const kinds = ['高处作业', '临时用电'].map((name, index) => ({ code: `k${index}`, name }));
  // The stored item has no type, so nothing shows that it fits the new one. It is removed like an
  // item of another type.
  const form = draw([
    viewField('SafetyDefectSelectView', {
      dataKey: 'hazard',
      value: { typeData: kinds[0], selectedList: [{ id: 1, name: '临边防护' }] },
      props: { mainProps: { dataList: kinds } },
      convert: Object,
    }),
  ]);
  fireEvent.press(screen.getByText('隐患类型'), { preventDefault: () => undefined });
  fireEvent.press(screen.getByRole('radio', { name: '临时用电' }), { preventDefault: () => undefined });
  fireEvent.press(screen.getByText('移除'), { preventDefault: () => undefined });
  await waitFor(() => expect(form.loadData().values).toMatchObject({ typeData: kinds[1], selectedList: [] }));
});
