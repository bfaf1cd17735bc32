/*
 * Checks how a form collects, proposes, restores and submits the values of its fields, without
 * drawing any view. The tests build plain field objects, hand them to a form, act through methods
 * such as `change`, `fill` and `submit`, and then read the collected values or the drawn state.
 * Fields hold their own value and touched mark, and the form writes to them, so a form that is
 * restored from a record gets newly made fields. Many expectations use `toEqual`, which treats a
 * key with the value undefined like an absent one.
 */
import '#/platform/testing/browserStorage';
import { type MediaFile, senders } from '#/media/files/mediaFile';
import { collect, markUserSet } from './collect';
import { Form } from './Form';
import type { Field } from './field';
import { makeForm } from './useForm';

/**
 * The title equals the key, so a missing value is reported under the field's own name. `more` is
 * spread last and replaces whole entries: `props: {}` also drops `required`, which makes the field
 * optional.
 */
const text = (dataKey: string, more: Partial<Field> = {}): Field => ({
  dataKey,
  props: { title: dataKey, required: true },
  convert: (value) => ({ [dataKey]: value }),
  ...more,
});

test.each<[string, Partial<Field>, { values: object; valids: string[] }]>([
  ['without a value', {}, { values: {}, valids: ['说明'] }],
  ['with a text that was deleted again', { value: '' }, { values: { 说明: '' }, valids: ['说明'] }],
  ['0 and false count as values', { value: 0 }, { values: { 说明: 0 }, valids: [] }],
  ['an empty list counts as missing', { value: [] }, { values: { 说明: [] }, valids: ['说明'] }],
  ['an optional field may be empty', { props: {}, value: '' }, { values: { 说明: '' }, valids: [] }],
  ['a hidden required field may be empty', { visible: false }, { values: {}, valids: [] }],
  [
    'without a title, the message names the missing values',
    { props: { required: true }, value: 1, convert: () => ({ a: 1, b: null, c: '' }) },
    { values: { a: 1, b: null, c: '' }, valids: ['b，c'] },
  ],
  [
    'with a check and a message of its own',
    { valid: () => '您还未填写说明！' },
    { values: {}, valids: ['您还未填写说明！'] },
  ],
])('a field: %s', (_name, more, expected) => {
  const { values, valids } = collect([text('说明', more)]);
  expect({ values, valids }).toEqual(expected);
});

test('a later field replaces an earlier one of the same name, and hidden children are collected', () => {
  const fields = [text('a', { value: 1, children: [text('b', { value: 2 })] }), text('a', { value: 3 })];
  expect(collect(fields).values).toEqual({ a: 3, b: 2 });
});

/**
 * A chain in which the building depends on the segment and the checkpoint on the building. Returns
 * new fields on each call, because drawing changes them.
 */
const place = () => {
  const segment = text('segment');
  const building = text('building', {
    checkVisible: ({ segment: chosen }) => Boolean(chosen),
    // Runs while the form draws the field. A value cleared here is noticed by `refresh`, which
    // then draws all fields once more.
    convertProps: (field, values) => {
      // `last` is the segment for which the building was chosen. At the first drawing both sides
      // are undefined, so nothing is cleared.
      if (field.props?.last !== values.segment) {
        field.value = undefined;
        // Without storing the new segment, every further drawing would clear the building again.
        field.props = { ...field.props, last: values.segment };
      }
      return { offered: values.segment };
    },
  });
  // Only offers follow the building here. The checkpoint's own value is not cleared when the
  // building changes.
  const checkpoint = text('checkpoint', { convertProps: (_field, values) => ({ of: values.building }) });
  return { segment, building, checkpoint };
};

test('a choice updates the dependent fields at once, but typing redraws only its own field', () => {
  const { segment, building, checkpoint } = place();
  const form = new Form([segment, building, checkpoint, text('note')]);
  const look = (field: Field) => form.drawnField(field);
  expect(look(building)?.visible).toBe(false);

  form.change(segment, '一标段', true);
  form.change(building, '1号楼', true);
  expect(look(checkpoint)?.props).toMatchObject({ of: '1号楼' });

  // `drawnField` returns the stored object itself, so the comparison with `===` below also notices
  // an equal object that was needlessly replaced.
  const before = [segment, building, checkpoint].map(look);
  const redraws = jest.fn();
  form.subscribe(redraws);
  // Without `force`, `change` redraws this one field, so the subscriber hears of it once.
  form.change(form.find('note') as Field, '梁底露筋');
  expect([segment, building, checkpoint].map(look)).toEqual(before);
  expect([segment, building, checkpoint].every((field, index) => look(field) === before[index])).toBe(true);
  expect(redraws).toHaveBeenCalledTimes(1);

  form.change(segment, '二标段', true);
  // This takes two rounds of `refresh`. The first still draws the checkpoint with the values
  // collected before, '1号楼', while the building clears itself; the second collects again and finds
  // no building.
  expect(look(checkpoint)?.props).toMatchObject({ of: undefined });
});

test('late defaults fill only fields that the user has not set', () => {
  const reviewer = text('reviewer', { value: '王监' });
  const form = new Form([text('company'), text('person'), reviewer, text('level'), text('copies', { value: [] })]);
  form.change(form.find('person') as Field, '李工');
  // Setting undefined on an empty field looks like no change, but it marks the field as touched,
  // so `fill` leaves the level empty. The empty list in `copies` counts as missing and is filled.
  form.change(form.find('level') as Field, undefined);
  form.fill({ company: '建工一公司', person: '张检', reviewer: '赵工', level: '一般', copies: ['赵工'] });
  expect(form.loadData().values).toEqual({
    company: '建工一公司',
    person: '李工',
    reviewer: '王监',
    copies: ['赵工'],
  });
});

test('opening a stored record changes nothing, and leaving it asks no question', () => {
  const stored = {
    segment: { id: 9, name: '旧标段' },
    date: 1_767_484_800_000,
    files: [{ objectId: 'ob-1' }],
    note: '',
  };
  const fields = Object.entries(stored).map(([dataKey, value]) => text(dataKey, { value }));
  const form = new Form(fields);
  form.refresh();
  expect(form.loadData().values).toEqual(stored);
  expect(form.isChanged()).toBe(false);

  const note = form.find('note') as Field;
  form.change(note, '补充');
  expect(form.isChanged()).toBe(true);
  // `isChanged` compares with the text from before the first change, here an empty one, so typing
  // and deleting cancel each other out.
  form.change(note, '');
  expect(form.isChanged()).toBe(false);
  // A value that a row completes automatically is no change by the user.
  form.change(form.find('segment') as Field, { id: 9, name: '旧标段', buildingIds: '1' }, false, true);
  expect(form.isChanged()).toBe(false);
});

test('a rejected form marks its fields until they are valid, and repeated submits send it once', async () => {
  const sent: object[] = [];
  let answer: () => void = () => undefined;
  const refuse = jest.fn();
  const form = new Form([text('部位'), text('描述')], {
    refuse,
    // The promise stays open until `answer` is called, which keeps the form in its sending state
    // during the second submit.
    doSubmit: ({ values }) =>
      new Promise<void>((resolve) => {
        sent.push(values);
        answer = resolve;
      }),
  });
  const shown: unknown[] = [];
  form.scrollTo = ({ dataKey }) => shown.push(dataKey);
  const notes = () => form.fields.map((field) => form.drawnField(field)?.note);

  await form.submit();
  expect(refuse.mock.calls[0][0]).toEqual(['部位', '描述']);
  expect(shown).toEqual(['部位']);
  // The field's message equals its title, so the row shows the general text, while `refuse` gets
  // the titles.
  expect(notes()).toEqual(['必填项', '必填项']);

  form.change(form.find('部位') as Field, '1号楼');
  expect(notes()).toEqual([undefined, '必填项']);
  form.change(form.find('描述') as Field, '露筋');
  // Not awaited, so that the next submit finds this one still running and returns at once.
  // `doSubmit` must have replaced `answer` before it is called below; otherwise `first` would
  // never settle.
  const first = form.submit();
  await form.submit();
  answer();
  await first;
  expect(sent).toEqual([{ 部位: '1号楼', 描述: '露筋' }]);
});

test('the form waits for photos that are being uploaded, and a failed upload prevents the submit', async () => {
  const photo = { name: 'a.jpg', length: 1, randomKey: 'k1', file: new Blob(['x']) };
  const [refuse, doSubmit] = [jest.fn(), jest.fn()];
  const form = new Form([text('照片', { value: [photo] })], { refuse, doSubmit });
  await form.submit();
  expect(refuse.mock.calls[0]?.[0]).toEqual(['存在上传失败的照片，请删除后重新上传!']);

  // On submit, the field retries its failed upload.
  const change = (file: object) => form.change(form.find('照片') as Field, [file]);
  // Stands in for the uploader: it accepts files without an error, and its retry puts the photo
  // back without one.
  const sender = { willUpload: ({ error }: MediaFile) => !error, sendFailed: () => change(photo) };
  senders.add(sender);
  change({ ...photo, error: '上传失败' });
  const submitted = form.submit();
  // The upload ends while `submit` is waiting. The values are collected after the wait, so
  // `doSubmit` gets the `objectId` and not the local file.
  change({ objectId: 'ob-1' });
  // `senders` is shared by all forms, so the sender must not stay behind for later tests.
  senders.delete(sender);
  await submitted;
  expect(refuse).toHaveBeenCalledTimes(1);
  expect(doSubmit.mock.calls[0]?.[0].values).toEqual({ 照片: [{ objectId: 'ob-1' }] });
});

test('an interrupted form is restored with its dates and photos', () => {
  const make = () => new Form([text('deadline'), text('files'), text('note'), text('videos', { value: [] })]);
  const form = make();
  const deadline = new Date(2026, 0, 4);
  form.change(form.find('deadline') as Field, { date: deadline });
  form.change(form.find('files') as Field, [{ objectId: 'ob-1' }]);

  const later = make();
  // The trip through JSON turns the date into a text, as storage would. `restore` has to turn it
  // back, even inside an object.
  later.restore(JSON.parse(JSON.stringify(form.toRecord())));
  expect(later.loadData().values).toEqual({ deadline: { date: deadline }, files: [{ objectId: 'ob-1' }], videos: [] });
  expect(later.isChanged()).toBe(true);
  // The restored deadline counts as touched and keeps its date. The note was neither set nor
  // stored, so it still accepts a default.
  later.fill({ deadline: null, note: '默认' });
  expect(later.loadData().values).toMatchObject({ deadline: { date: deadline }, note: '默认' });
});

test('restoring a form also restores fields that clear themselves when another field changes', () => {
  const [form, later] = [0, 1].map(() => {
    const { segment, building, checkpoint } = place();
    return new Form([building, checkpoint, segment]);
  }) as [Form, Form];
  // The segment must come first, because choosing it later would clear the building.
  for (const [dataKey, value] of Object.entries({ segment: '一标段', building: '1号楼', checkpoint: '钢筋' })) {
    form.change(form.find(dataKey) as Field, value, true);
  }
  // `restore` needs two passes. In the first, the building sees a new segment and clears itself,
  // but remembers '一标段'; in the second, the segment is the same and '1号楼' stays.
  later.restore(form.toRecord());
  expect(later.loadData().values).toEqual({ segment: '一标段', building: '1号楼', checkpoint: '钢筋' });
  later.change(later.find('segment') as Field, '二标段', true);
  expect(later.loadData().values).toEqual({ segment: '二标段', checkpoint: '钢筋' });
});

const people: Record<string, string> = { '1号楼': '王监', '2号楼': '钱监' };

/** A building, and the person who usually reviews there. */
const reviewed = (reviewer?: string, building?: string) => {
  // '3号楼' has no entry and a missing building looks up an empty name, so both propose nobody.
  const follows = (values: { building?: string }) => people[values.building ?? ''];
  return [text('building', { value: building }), text('reviewer', { value: reviewer, follows })];
};

// `choices` are made in order, separated by spaces. `first` is the reviewer after them,
// `elsewhere` the one after a further change to '2号楼'. In the last row, the first drawing would
// propose '王监', but the field counts as filled earlier, so it becomes touched and stays empty.
test.each<[string, Field[], choices: string, first: string | undefined, elsewhere: string | undefined]>([
  ['changes with the building', reviewed(), '1号楼', '王监', '钱监'],
  ['is cleared if the new building has none', reviewed(), '1号楼 3号楼', undefined, '钱监'],
  ['keeps the initial value until a building has one', reviewed('赵工'), '3号楼', '赵工', '钱监'],
  ['stays if the user has chosen it', reviewed(), '1号楼 赵工', '赵工', '赵工'],
  ['stays if a stored record has it', markUserSet(reviewed('赵工')), '1号楼', '赵工', '赵工'],
  ['follows the building if a stored record has neither', markUserSet(reviewed()), '1号楼', '王监', '钱监'],
  [
    'stays empty if a stored record has only the building',
    markUserSet(reviewed(undefined, '1号楼')),
    '1号楼',
    undefined,
    undefined,
  ],
])('the reviewer %s, also in a restored form', (_name, fields, choices, first, elsewhere) => {
  const form = makeForm(() => fields);
  // Starts without the row's initial values and marks, so what it knows about them must come from
  // the record.
  const later = makeForm(() => reviewed());
  const choose = (one: Form, value: string) =>
    one.change(one.find(value.endsWith('号楼') ? 'building' : 'reviewer') as Field, value, true);
  for (const value of choices.split(' ')) choose(form, value);
  later.restore(JSON.parse(JSON.stringify(form.toRecord())));
  // The name alone doesn't tell whether it was proposed or chosen. Changing the building in both
  // forms shows that the record keeps this difference.
  for (const one of [form, later]) {
    expect(one.find('reviewer')?.value).toBe(first);
    choose(one, '2号楼');
    expect(one.find('reviewer')?.value).toBe(elsewhere);
  }
});

test('a restored form shows the current record together with the changes made in the form', () => {
  const open = (record: object) =>
    makeForm(() => markUserSet(Object.entries(record).map(([dataKey, value]) => text(dataKey, { value }))));
  const form = open({ place: '1号楼', note: '护栏松动', reviewer: '王监' });
  form.change(form.find('note') as Field, '护栏缺失');
  form.change(form.find('reviewer') as Field, undefined);
  // The form may wait in a queue and be opened several times.
  let kept = form.toRecord();
  for (const place of ['2号楼', '3号楼']) {
    const later = open({ place, note: '护栏松动', reviewer: '王监' });
    later.restore(JSON.parse(JSON.stringify(kept)));
    // Clears the list of changes but not the saved values, as `isStored` is not set. The note
    // therefore still differs from its saved text, and the next `toRecord` doesn't list it as
    // unchanged.
    later.markSaved();
    // The place was unchanged, so the current record wins. The removed reviewer is null because
    // `toRecord` stores an emptied field that way.
    expect(later.fields.map(({ value }) => value)).toEqual([place, '护栏缺失', null]);
    kept = later.toRecord();
  }
});

test('a person whom the user has removed is not added to the next record of the round', () => {
  const form = makeForm(() => reviewed());
  form.change(form.find('building') as Field, '1号楼', true);
  form.change(form.find('reviewer') as Field, undefined, true);
  // `startNext` forgets the last proposals and resets the touched marks. The kept reviewer counts
  // as filled earlier, so the new proposal of '王监' marks it as touched instead of filling it.
  form.startNext(['building', 'reviewer']);
  expect(form.find('reviewer')?.value).toBeUndefined();
});

test('the next form starts at the top with the initial defaults, but without values that were set for one record', () => {
  // Hidden, to show that invisible fields get their initial value back too.
  const hidden = text('deadline', { value: { needed: true }, checkVisible: () => false });
  const form = makeForm(() => [
    text('segment'),
    text('note'),
    hidden,
    ...markUserSet([text('photos', { value: ['ob-1'] })]),
  ]);
  for (const dataKey of ['segment', 'note', 'deadline']) form.change(form.find(dataKey) as Field, 'x', true);
  // Both keys are read beforehand, because `startNext` replaces them.
  const { submitKey } = form;
  const { viewKey } = form.drawnField(form.find('note') as Field) ?? {};
  form.scrollTo = jest.fn();
  form.startNext(['segment']);
  expect(form.scrollTo).toHaveBeenCalledWith(form.find('segment'));
  // The segment is kept and the deadline returns to its initial value. The photos were already
  // touched at the start, so they belong to one record and are dropped.
  expect(form.loadData().values).toEqual({ segment: 'x', deadline: { needed: true } });
  expect(form.submitKey).not.toBe(submitKey);
  expect(form.drawnField(form.find('note') as Field)?.viewKey).not.toBe(viewKey);
});

test('topics reach the fields of one form only', () => {
  const [one, other] = [new Form([]), new Form([])];
  const heard: unknown[] = [];
  const end = one.listen('level', (data) => heard.push(data));
  // Would add a pair to the same list if a topic reached the wrong form.
  other.listen('level', (data) => heard.push(['other', data]));
  one.publish('level', 'MAJOR');
  end();
  one.publish('level', 'GENERAL');
  expect(heard).toEqual(['MAJOR']);
});
