/*
 * Runs the page's send function without rendering a form. The mocked useRecordForm stores the send
 * that the page passes in, beforeEach calls the page anew for a logged-in user, and the tests then
 * call the stored function directly. They check who becomes the confirmer and that a change of
 * user stops the creation.
 */
import '#/platform/testing/browserStorage';
import { renderHook } from '@testing-library/react-native';
import { storage } from '#/core/session';
import type { RecordFormOptions } from '#/records/form/useRecordForm';
import * as service from '#/services/periodicInspections';
import * as members from '../people/members';
import ProblemAddPage from './ProblemAddPage';

/**
 * Jest moves jest.mock above the other statements and lets its factory use an outer variable like
 * this one because the name starts with "mock".
 */
const mockOpened: { send?: RecordFormOptions['send'] } = {};
jest.mock('#/records', () => ({
  ...jest.requireActual('#/records'),
  // Object.assign returns the truthy mockOpened, so the hook's result is { isReady: false }. The
  // page's effects therefore fill nothing.
  useRecordForm: ({ send }: RecordFormOptions) => Object.assign(mockOpened, { send }) && { isReady: false },
}));

beforeEach(() => {
  storage.saveLoginToken('own', '9001');
  renderHook(() => ProblemAddPage({ navigation: {} as never, route: { key: '', name: '', params: { traceId: 1 } } }));
});
afterEach(() => jest.restoreAllMocks());

test('users whom the organisation does not list confirm their problems themselves, unless they choose another', async () => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('71');
  jest.spyOn(members, 'loadOwnMember').mockResolvedValue(undefined);
  const create = jest.spyOn(service, 'createSeasonQuestion').mockResolvedValue({} as never);
  for (const confirmUserId of [undefined, 31]) {
    await mockOpened.send?.({ confirmUserId, files: [], videos: [] }, {} as never);
    expect(create.mock.lastCall?.[0].props).toMatchObject({ confirmUserId: confirmUserId ?? '71' });
  }
});

test('a problem is not created under the name of the next user of the device', async () => {
  // The user changes while send is waiting here, after it has noted the present user and before it
  // checks that user again. No confirmUserId is passed below, because send would then skip this
  // call.
  jest.spyOn(members, 'loadOwnMember').mockImplementation(async () => {
    storage.saveLoginToken('another', '9042');
    return {} as never;
  });
  const create = jest.spyOn(service, 'createSeasonQuestion').mockResolvedValue({} as never);
  await expect(mockOpened.send?.({ files: [], videos: [] }, {} as never)).rejects.toThrow('用户或租户已切换');
  expect(create).not.toHaveBeenCalled();
});
