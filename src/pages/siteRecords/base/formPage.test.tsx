/*
 * Checks that a submit without a reply still publishes the topic of the supplies page. The mocked
 * form hook keeps the options that the page passes to it, so the test calls `send` directly, with
 * no form filled in.
 */
import '#/platform/testing/browserStorage';
import { renderHook } from '@testing-library/react-native';
import { subscribe } from '#/platform/events';
import type { RecordFormOptions } from '#/records/form/useRecordForm';
import SuppliesNewPage, { SUPPLIES_CHANGED } from '../supplies/SuppliesNewPage';

/**
 * Jest lifts `jest.mock` above the imports and accepts this outside variable in a factory because
 * its name starts with `mock`.
 */
const mockOpened: Partial<RecordFormOptions> = {};
jest.mock('#/records', () => ({
  ...jest.requireActual('#/records'),
  useRecordForm: (options: RecordFormOptions) => Object.assign(mockOpened, options) && { isReady: false },
}));
jest.mock('#/services/siteRecords/healthRecords', () => ({
  suppliesInStock: async () => {
    throw new Error('no reply');
  },
}));

test('the list of goods reloads after a submit without a reply, because the server may have saved them', async () => {
  const reload = jest.fn();
  subscribe(SUPPLIES_CHANGED, reload);
  renderHook(() => SuppliesNewPage({ navigation: {} as never, route: { key: '', name: '', params: {} } }));
  await expect(mockOpened.send?.({}, {} as never)).rejects.toThrow('no reply');
  expect(reload).toHaveBeenCalled();
});
