import '#/platform/testing/browserStorage';
import { renderHook } from '@testing-library/react-native';
import { storage } from '#/core/session';
import type { RecordFormOptions } from '#/records/form/useRecordForm';
import * as service from '#/services/periodicInspections';
import * as members from '../people/members';
import ProblemAddPage from './ProblemAddPage';

const mockOpened: { send?: RecordFormOptions['send'] } = {};
jest.mock('#/records', () => ({
  ...jest.requireActual('#/records'),
  useRecordForm: ({ send }: RecordFormOptions) => Object.assign(mockOpened, { send }) && { isReady: false },
}));

test('a problem is not created under the name of the next user of the device', async () => {
  storage.saveLoginToken('own', '9001');
  renderHook(() => ProblemAddPage({ navigation: {} as never, route: { key: '', name: '', params: { traceId: 1 } } }));
  jest.spyOn(members, 'loadOwnMember').mockImplementation(async () => {
    storage.saveLoginToken('another', '9042');
    return {} as never;
  });
  const create = jest.spyOn(service, 'createSeasonQuestion').mockResolvedValue({} as never);
  await expect(mockOpened.send?.({ files: [], videos: [] }, {} as never)).rejects.toThrow('用户或租户已切换');
  expect(create).not.toHaveBeenCalled();
});
