/*
 * Merges a user's edits of one record with another user's edits, and checks both the values to be
 * sent and the question that a conflict raises. Each row of the table applies `mine` to a form
 * through `form.change` and `theirs` to the current record, then merges twice: the first time the
 * question is answered with the overwrite button, the second time with cancel. The dialog is
 * replaced by a spy, which all rows share.
 */
import '#/platform/testing/browserStorage';
import { type Field, makeForm, type Values } from '#/forms/engine';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { mergeIntoLatest } from './mergeIntoLatest';

const opened = {
  name: '一标段',
  note: '打桩',
  areas: ['东区', '西区'] as unknown[],
  photo: [] as unknown[],
  firm: undefined as unknown,
};

const photo = { randomKey: 'key', path: '/photo.jpg', objectId: 'ob-1' };
type Section = typeof opened;

/**
 * Returns a function because `mergeIntoLatest` makes its own forms of the opened and the latest
 * record. Only `photo` has a limit: one photo from each user would merge into a list of 2, which
 * exceeds 1, so the user is asked.
 */
const fieldsOf = (record: Section) => (): Field[] =>
  Object.entries(record).map(([dataKey, value]) => ({
    dataKey,
    value,
    props: { title: dataKey, maxSelectedCount: dataKey === 'photo' ? 1 : undefined },
    convert: (held) => ({ [dataKey]: held }),
  }));

const asked = jest.spyOn(ActionModal, 'alertConfirmNormal');

// `mine` and `theirs` hold only what differs from `opened`, and `sent` only what differs from the
// latest record. A row without `lines` expects no question. In the row of added entries, 南区 has no
// entry after it, so it goes to the end of 西区, 北区. 东区 was in the opened list, so it doesn't count
// as new and stays removed.
test.each<[string, mine: Partial<Section>, theirs: Partial<Section>, sent: Partial<Section>, lines?: string]>([
  ['two users changed different fields', { name: '1标段' }, { note: '封顶' }, { name: '1标段', note: '封顶' }],
  ['two users entered the same text', { name: '1标段' }, { name: '1标段' }, { name: '1标段' }],
  ['two users changed the same text', { name: '1标段' }, { name: 'A标段' }, { name: '1标段' }, 'name：A标段'],
  [
    'two users added entries to the same list',
    { areas: ['东区', '西区', '南区'] },
    { areas: ['西区', '北区'] },
    { areas: ['西区', '北区', '南区'] },
  ],
  ['one user reordered a list', { areas: ['西区', '东区'] }, { note: '封顶' }, { areas: ['西区', '东区'] }],
  [
    'a corrected entry keeps its position',
    { areas: ['东1区', '西区'] },
    { areas: ['东区', '西区', '北区'] },
    { areas: ['东1区', '西区', '北区'] },
  ],
  [
    'two users changed the same entry',
    { areas: ['东1区', '西区'] },
    { areas: ['东2区', '西区'] },
    { areas: ['东1区', '西区'] },
    'areas',
  ],
  ['two users added a photo where only one is allowed', { photo: ['a'] }, { photo: ['b'] }, { photo: ['a'] }, 'photo'],
  [
    'the reply to the first submit was lost, and the record already contains the photo',
    { photo: [photo] },
    { photo: [{ objectId: 'ob-1', index: 0 }] },
    { photo: [photo] },
  ],
  [
    'the record already contains the chosen firm, with fewer properties than the list of firms',
    { firm: { id: 5, name: '中建', address: '城东' } },
    { firm: { id: 5, name: '中建' } },
    { firm: { id: 5, name: '中建', address: '城东' } },
  ],
  [
    'the record already contains the photo, and a second one of another user',
    { areas: [...opened.areas, photo] },
    { areas: [...opened.areas, { objectId: 'ob-1', index: 0 }, { objectId: 'ob-2', index: 1 }] },
    { areas: [...opened.areas, { objectId: 'ob-1', index: 0 }, { objectId: 'ob-2', index: 1 }] },
  ],
])('%s', async (_, mine, theirs, sent, lines = '') => {
  // The reset drops the calls and the cancelling answer of the previous row. The mock has to press
  // a button, since the promise of the question settles only then.
  asked.mockReset().mockImplementation((_title, _text, _cancel, replace) => replace?.onPress?.());
  const form = makeForm(fieldsOf(opened));
  for (const [key, value] of Object.entries(mine as Values)) {
    const field = form.find(key);
    if (field) form.change(field, value);
  }
  const latest = { ...opened, ...theirs };
  expect(await mergeIntoLatest(form, fieldsOf(opened), fieldsOf(latest))).toEqual({ ...latest, ...sent });
  expect(asked.mock.calls.map(([, text]) => text)).toEqual(lines ? [lines] : []);

  // Cancelling gives undefined only where a question was asked; the other rows still merge. The
  // form can be used again because the merge writes its results into a form of its own.
  asked.mockImplementation((_title, _text, cancel) => cancel?.onPress?.());
  const left = await mergeIntoLatest(form, fieldsOf(opened), fieldsOf(latest));
  expect(left === undefined).toBe(!!lines);
});
