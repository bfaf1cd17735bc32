import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { emit } from '#/platform/events';
import { saveData } from '#/platform/storage/interruptedForm';
import type { RecordFormParams } from '#/records/form/useRecordForm';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import {
  type CurrentProcedure,
  getInspectionFormCurrentProcedure,
  getInspectionFormDetail,
  type InspectionForm,
} from '#/services/inspectionForms';
import { setOfflineModal } from '#/transport/network/connection';
import { RequestError } from '#/transport/request';
import InspectionFormRecordPage from './InspectionFormRecordPage';

const due: CurrentProcedure = { procedureId: 3, procedureName: '钢筋绑扎', procedureItems: [] };
const missing = (message: string) =>
  new RequestError(message, { response: { status: 404 } as never, body: JSON.stringify({ message }) });

jest.mock('#/services/inspectionForms', () => ({
  getInspectionFormTypes: async () => [],
  getInspectionFormDetail: jest.fn(),
  getInspectionFormCurrentProcedure: jest.fn(),
}));

/** Sets the server's replies for the given form, or for a deleted one. */
const answerFor = (place?: InspectionForm) => {
  jest.mocked(getInspectionFormDetail).mockImplementation(async () => {
    if (!place) throw missing('单据不存在或已删除');
    return place;
  });
  jest.mocked(getInspectionFormCurrentProcedure).mockImplementation(async () => {
    if (place?.state === 'doing') return due;
    throw missing(place ? '该单据已完成所有工序检查' : '单据不存在或已删除');
  });
};

const open = (params: RecordFormParams = {}) => {
  const navigation = { addListener: () => () => undefined, dispatch: () => undefined, isFocused: () => true };
  const route = { key: 'check', name: 'InspectionFormRecordPage', params: { item: { id: 5 }, ...params } };
  return render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <InspectionFormRecordPage navigation={navigation as never} route={route} />
    </SafeAreaInsetsContext>,
  );
};

test.each<[string, InspectionForm | undefined, string]>([
  ['finishes the last procedure', { id: 5, state: 'done' }, '已关闭'],
  ['deletes the place', undefined, '已删除'],
])('if a colleague %s, the user is told so and still sees the entered text', async (_what, after, state) => {
  answerFor({ id: 5, state: 'doing' });
  await open();
  await fireEvent.changeText(await screen.findByLabelText('检查记录'), '间距合格');
  answerFor(after);
  await act(async () => emit(RECORDS_CHANGED));
  expect(await screen.findByText(`该单据已更新为“${state}”，无需再提交`)).toBeTruthy();
  expect(screen.getByText('间距合格')).toBeTruthy();
});

test('an interrupted check is not continued in the next procedure', async () => {
  answerFor({ id: 5, state: 'doing' });
  const pageData = { name: 'InspectionFormRecordPage' };
  const formData = { description: '模板牢固', '(words)': ['description'] };
  const about: CurrentProcedure = { procedureId: 2, procedureName: '模板安装' };
  await saveData({ pageData, navigationData: {}, formData, about, submitKey: 'k1' });
  await open({ isRecover: true, keptForm: 'k1' });
  expect(await screen.findByText('该单据已更新为“工序 钢筋绑扎”，无需再提交')).toBeTruthy();
  expect(await screen.findByText('模板牢固')).toBeTruthy();
});

test('an interrupted check can be continued without a network, with the items of its procedure', async () => {
  jest.mocked(getInspectionFormDetail).mockRejectedValue(new RequestError('暂无网络'));
  jest.mocked(getInspectionFormCurrentProcedure).mockRejectedValue(new RequestError('暂无网络'));
  const about: CurrentProcedure = { ...due, procedureItems: [{ itemId: 31, itemName: '间距' }] };
  const formData = { description: '间距合格', '(words)': ['description'] };
  const pageData = { name: 'InspectionFormRecordPage' };
  await saveData({ pageData, navigationData: {}, formData, about, submitKey: 'k2' });
  await open({ isRecover: true, keptForm: 'k2' });
  expect(await screen.findByDisplayValue('间距合格')).toBeTruthy();
  expect(screen.getByRole('checkbox', { name: '间距' })).toBeTruthy();
});

test('a waiting check can be corrected in offline mode, with the items of its procedure', async () => {
  const about: CurrentProcedure = { ...due, procedureItems: [{ itemId: 31, itemName: '间距' }] };
  setOfflineModal(true);
  await open({ isRecover: true, reopened: { submitKey: 'k3', values: { ticked: [31] }, about } });
  expect(await screen.findByRole('checkbox', { name: '间距', checked: true })).toBeTruthy();
  setOfflineModal(false);
});
