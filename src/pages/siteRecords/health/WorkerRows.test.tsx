/*
 * Tests that a search by name leaves the choice to the user when a namesake in the register has no
 * ID card number.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, screen } from '@testing-library/react-native';
import { FormFields, makeForm } from '#/forms/engine';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import { workerField } from './WorkerRows';

/**
 * The first worker lacks the number, as does the form. Comparing undefined with undefined would
 * match 8201, so the test expects 8202, which the user picks.
 */
const mockWorkers = [
  { userId: '8201', userName: '周强' },
  { userId: '8202', userName: '周强', idCardNum: '000000198505050033' },
];
// Jest moves this call above the imports and allows the outer variable because its name starts
// with "mock". It is read only when the function is called.
jest.mock('#/services/siteRecords/healthRecords', () => ({ getAntiUserInfo: async () => mockWorkers }));

test('a worker whose ID card number is missing in the register is not chosen without the user', async () => {
  const form = makeForm(() => [workerField()]);
  await renderOverlays(undefined, <FormFields form={form} />);
  await fireEvent.changeText(screen.getByLabelText('姓名'), '周强');
  await fireEvent(screen.getByLabelText('姓名'), 'blur');
  await fireEvent.press(await screen.findByText(/^周强.*0033/), { preventDefault: () => undefined });
  expect(form.loadData().values).toMatchObject({ userId: '8202' });
});
