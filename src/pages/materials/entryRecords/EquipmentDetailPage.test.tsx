import '#/platform/testing/browserStorage';
import { render } from '@testing-library/react-native';
import type { RecordFormOptions } from '#/records/form/useRecordForm';
import * as requests from '#/services/materials/entryRecords';
import EquipmentDetailPage from './EquipmentDetailPage';

const mockOpened: { send?: RecordFormOptions['send'] } = {};
jest.mock('#/records', () => ({
  ...jest.requireActual('#/records'),
  useRecordForm: ({ send }: RecordFormOptions) =>
    Object.assign(mockOpened, { send }) && { form: { subscribe: jest.fn() } },
}));
jest.mock('#/widgets/lists/useRecord', () => ({ useRecord: () => ({ record: { id: 7, code: 'JC-7' } }) }));
jest.mock('#/widgets/Page', () => ({ Page: ({ children }: { children: unknown }) => children }));

test('a record counts as saved if the server answers the change with nothing', async () => {
  render(<EquipmentDetailPage navigation={{} as never} route={{ key: '', name: '', params: {} }} />);
  jest.spyOn(requests, 'equipmentEditSave').mockResolvedValue({ data: undefined } as never);
  const shown: Record<string, unknown> = {};
  const setValue = (key: string, value: unknown) => Object.assign(shown, { [key]: value });
  const saved = await mockOpened.send?.({ id: 7, code: 'JC-7', files: [] }, { setValue } as never);
  (saved as () => void)();
  expect(shown).toEqual({ id: 7, code: 'JC-7' });
});
