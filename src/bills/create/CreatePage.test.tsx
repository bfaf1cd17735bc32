/*
 * Opens a stored bill with form values from the queue, submits it and inspects the draft given to
 * sendBill. A value without a field must survive, while a value whose field the user has emptied
 * must not return from the stored bill.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { makeForm } from '#/forms/engine';
import { plainText } from '#/forms/plainFields';
import { quality } from '#/pages/quality/settings/quality';
import { type CreateParams, loadCreateInfo, sendBill } from '..';
import { CreatePage, type CreateSettings } from './CreatePage';

jest.mock('../createInfo');
jest.mock('../sendBill');

test('a value that the user has removed from a stored bill stays removed if the waiting form is opened again', async () => {
  const bill = {
    id: 9001,
    inspectionType: 'inspection',
    description: '露筋',
    elementName: '梁',
    code: 'ZLJC_1',
  } as const;
  // Without `detail` the page skips its check for outdated bills and shows the form.
  jest.mocked(loadCreateInfo).mockResolvedValue({ bill } as never);
  const settings: CreateSettings<CreateParams> = {
    feature: quality,
    // `code` has no field on purpose. The key 'model' differs from the bill's `elementName`, so
    // only `convert` links the two.
    makeFields: ({ info }) => [
      plainText('description', { title: '描述', value: info.bill.description }),
      { dataKey: 'model', value: info.bill.elementName, convert: (elementName) => ({ elementName }) },
    ],
  };
  const changed = makeForm((form) => settings.makeFields({ info: { bill }, form } as never, {}));
  changed.setValue('model', undefined);
  // The JSON round trip drops undefined values, so the queued form no longer shows that
  // `elementName` ever had a field.
  const reopened = { submitKey: 'k1', values: JSON.parse(JSON.stringify(changed.toRecord())) };
  const navigation = { addListener: () => () => undefined, dispatch: () => undefined, getState: () => undefined };
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <CreatePage
        settings={settings}
        navigation={navigation as never}
        route={{ key: 'bill', name: 'NewPage', params: { id: 9001, isRecover: true, reopened } }}
      />
    </SafeAreaInsetsContext>,
  );
  await fireEvent.press(await screen.findByText('提交'));
  await waitFor(() => expect(sendBill).toHaveBeenCalled());
  const sent = jest.mocked(sendBill).mock.lastCall?.[1];
  expect(sent).toMatchObject({ id: 9001, description: '露筋', code: 'ZLJC_1' });
  // This would fail if the page looked for values without a field in the reopened form instead of
  // a fresh one.
  expect(sent).not.toHaveProperty('elementName');
});
