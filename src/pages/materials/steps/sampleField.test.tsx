/*
 * Renders the sample field for a firm of three people, one of them inactive, and checks that only
 * the active ones are offered.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, screen } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { FormFields, makeForm } from '#/forms/engine';
import { loadOwnStaff } from '#/forms/requests';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import { sampleField } from './sampleField';

/**
 * The user is listed last, yet the row shows 王监 at first because loadColleagues moves the user to
 * the front.
 */
const mockFirm = {
  id: 22,
  coperationRoles: [
    { userId: 52, name: '钱监', active: false },
    { userId: 53, name: '孙监', active: true },
    { userId: 51, name: '王监', active: true },
  ],
};
jest.mock('#/services/projects', () => ({ getCoperationCorpsList: async () => [mockFirm] }));

test('people who have left the firm are not offered for a task', async () => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('51');
  // An empty person means that the switch is on but nobody is chosen yet.
  const form = makeForm(() => [{ ...sampleField(), value: {} }]);
  await renderOverlays(undefined, <FormFields form={form} />);
  await fireEvent.press(await screen.findByText('王监'), { preventDefault: () => undefined });
  expect(screen.getAllByRole('radio')).toHaveLength(2);
  expect(screen.queryByText('钱监')).toBeNull();
  expect((await loadOwnStaff()).map(({ name }) => name)).toEqual(['孙监', '王监']);
});
