/*
 * Tests how the page for entry records saves, submits and reloads, without showing its real form.
 * The mocks replace the form hook, the loading hook and the page frame, and keep the options that
 * the page passes to them. The tests then call these options, such as send, latest and load, in
 * the order in which the real hooks would need them. The two objects that hold the options are
 * shared by the tests, so later tests set the record again before they render.
 */
import '#/platform/testing/browserStorage';
import { act, render } from '@testing-library/react-native';
import { makeForm } from '#/forms/engine';
import { on } from '#/platform/events';
import { mergeIntoLatest } from '#/records/form/mergeIntoLatest';
import type { RecordFormOptions } from '#/records/form/useRecordForm';
import * as requests from '#/services/materials/entryRecords';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import EquipmentDetailPage from './EquipmentDetailPage';
import type { EntryRecord } from './record';

/**
 * Jest moves mock factories above the other code and lets them refer to outer variables only if
 * their names start with "mock".
 */
const mockOpened: Partial<RecordFormOptions> = {};
jest.mock('#/records', () => ({
  ...jest.requireActual('#/records'),
  // Object.assign returns the object, which is truthy, so the result is always the form. There is
  // no isReady in it, so the page only shows its loading view and never reads values from this
  // form.
  useRecordForm: (options: RecordFormOptions) =>
    Object.assign(mockOpened, options) && { form: { subscribe: jest.fn() } },
}));
const mockLoaded: { record: EntryRecord; load?: () => Promise<EntryRecord> } = { record: { id: 7, code: 'JC-7' } };
// The options are merged into the same object that is returned, so a test can choose the record
// and call the page's latest load function.
jest.mock('#/widgets/lists/useRecord', () => ({ useRecord: (options: object) => Object.assign(mockLoaded, options) }));
jest.mock('#/widgets/Page', () => ({ Page: ({ children }: { children: unknown }) => children }));

const photo = { objectId: 'ob-1', name: 'a.jpg', extension: 'jpg', digest: 'd', uploadTime: 1 };

test('a record counts as saved if the server answers with nothing, and can be changed further', async () => {
  render(<EquipmentDetailPage navigation={{} as never} route={{ key: '', name: '', params: {} }} />);
  jest.spyOn(requests, 'equipmentEditSave').mockResolvedValue({ data: undefined } as never);
  // The server stores quantities as numbers, and adds the address of a photo.
  const stored = { id: 7, quantity: 3 as never, files: [{ ...photo, url: '/a.jpg' }] };
  jest.spyOn(requests, 'equipmentDetail').mockResolvedValue(stored);
  const shown: Record<string, unknown> = {};
  const setValue = (key: string, value: unknown) => Object.assign(shown, { [key]: value });
  const sent = { id: 7, code: 'JC-7', quantity: '3', files: [photo] };
  // Nothing has set the page to submit, so this is a plain save, and send returns a function to
  // run afterwards instead of true.
  const saved = await mockOpened.send?.(sent, { setValue } as never);
  (saved as () => void)();
  // The reply was empty, so the id and code come from the values that were sent.
  expect(shown).toEqual({ id: 7, code: 'JC-7' });

  // Lets the page replace its copy of the record with the one that the server stored. Without this
  // wait, the number 3 and the added url could count as changes by a colleague.
  await new Promise(setImmediate);
  const { makeFields, latest } = mockOpened as Required<RecordFormOptions>;
  const form = makeForm(makeFields);
  for (const [key, value] of Object.entries({ quantity: '4', files: [photo, { ...photo, objectId: 'ob-2' }] })) {
    const field = form.find(key);
    if (field) form.change(field, value);
  }
  // Answers a possible question by cancelling, so that the test fails at the expectation below and
  // does not hang.
  const question = jest
    .spyOn(ActionModal, 'alertConfirmNormal')
    .mockImplementation((_title, _text, cancel) => cancel?.onPress?.());
  const fieldsNow = await latest();
  expect(fieldsNow && (await mergeIntoLatest(form, makeFields, fieldsNow))).toMatchObject({ quantity: '4' });
  expect(question).not.toHaveBeenCalled();
});

test('a new record that was saved and then submitted without a reply is shown as submitted', async () => {
  mockLoaded.record = { id: '' };
  render(<EquipmentDetailPage navigation={{} as never} route={{ key: '', name: '', params: {} }} />);
  jest.spyOn(requests, 'equipmentCreateSave').mockResolvedValue({ data: { id: 9 } } as never);
  // Returns the id it was asked for, so the 9 expected below can only come from the reply to the
  // save.
  jest.spyOn(requests, 'equipmentDetail').mockImplementation(async (_project, id) => ({ id, committed: true }));
  const saved = await mockOpened.send?.({ files: [] }, { setValue: jest.fn() } as never);
  // Running the function stores the saved record in the page's state. The page renders again and
  // hands over a new load function that knows the id.
  await act(async () => (saved as () => void)());
  expect(await mockLoaded.load?.()).toEqual({ id: 9, committed: true });
});

test('the list reloads after the user has seen that a colleague has submitted the record', async () => {
  mockLoaded.record = { id: 7, committed: true };
  const reload = jest.fn();
  on(requests.ENTRY_RECORDS_CHANGED, reload);
  // The list still has the record as not submitted, while the loaded one is submitted. This
  // difference is what has to trigger the reload.
  const params = { item: { value: { id: 7, committed: false } } };
  const page = await renderOverlays(
    undefined,
    <EquipmentDetailPage navigation={{} as never} route={{ key: '', name: '', params }} />,
  );
  await page.unmount();
  expect(reload).toHaveBeenCalled();
});
