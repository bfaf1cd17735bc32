/*
 * Restores a stored form whose bill cannot be loaded and checks which message appears. The form
 * names its bill in the begun field, the mocked hook supplies the error, and the mocked serverId
 * decides whether the bill has reached the server.
 */
import '#/platform/testing/browserStorage';
import { screen } from '@testing-library/react-native';
import type { HttpAnswer } from '#/platform/http';
import { saveData } from '#/platform/storage/interruptedForm';
import { RequestError } from '#/transport/request';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import MeasurementBasicInfoPage from './MeasurementBasicInfoPage';

/**
 * The mock reads this variable only when the hook is called, so each case can set its own error
 * before rendering.
 */
let mockError: Error;
jest.mock('../bill/useMeasurement', () => ({ useMeasurement: () => ({ error: mockError }) }));
jest.mock('#/offline/waitingForms/findUnsentForm', () => ({
  ...jest.requireActual('#/offline/waitingForms/findUnsentForm'),
  // Only _sent is given a server id. The id _gone comes back unchanged and still counts as local,
  // which the page takes as deleted on this device.
  serverId: (id: string) => (id === '_sent' ? 6001 : id),
}));

const deleted = new RequestError('', { response: { status: 404 } as HttpAnswer, body: '{"message":"单据不存在"}' });

test.each([
  ['cannot be loaded now', '_sent', new Error('加载失败'), '加载失败'],
  ['was deleted here', '_gone', new Error('加载失败'), '该单据已更新为“已删除”，无需再提交'],
  ['was deleted elsewhere', 6001, deleted, '该单据已更新为“已删除”，无需再提交'],
])('a restored form does not claim that its measurement was submitted if it %s', async (_what, begun, error, shown) => {
  mockError = error;
  const name = 'MeasurementBasicInfoPage';
  // The submitKey k1 must equal keptForm in the route below, since that is how the page finds the
  // stored form.
  await saveData({ pageData: { name }, navigationData: {}, formData: { begun, '(words)': [] }, submitKey: 'k1' });
  const navigation = { addListener: () => () => undefined, dispatch: () => undefined, isFocused: () => true };
  const route = { key: 'form', name, params: { keptForm: 'k1', isRecover: true } };
  renderOverlays(undefined, <MeasurementBasicInfoPage navigation={navigation as never} route={route} />);
  expect(await screen.findByText(shown)).toBeTruthy();
});
