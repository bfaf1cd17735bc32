/*
 * Types a count into the rendered field and checks what the form converts and refuses. A single
 * comma becomes a point, while '1,000' stays as typed and is refused, since Number gives NaN for
 * it.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { FormFields, makeForm } from '#/forms/engine';
import { suppliesField } from './SupplyRows';

jest.mock('#/services/siteRecords/healthRecords', () => ({ getAntiEpidemicSuppliesDict: async () => [] }));

test.each([
  ['2,5', '2.5', []],
  ['1,000', '1,000', ['请先将每一条数据填写完整，或者删除后不填写数据！']],
])('a count that is typed as %s is %s', async (typed, count, refusals) => {
  const form = makeForm(() => [suppliesField()]);
  form.setValue('rows', [{ key: 0, suppliesCode: 'mask' }]);
  await render(<FormFields form={form} />);
  // Each keystroke extends the text the input currently shows, so a rewrite halfway through would
  // affect the result.
  for (let length = 1; length <= typed.length; length += 1) {
    const before = screen.getByLabelText(/^数量/).props.value ?? '';
    await fireEvent.changeText(screen.getByLabelText(/^数量/), before + typed.charAt(length - 1));
  }
  const { values, valids } = form.loadData();
  expect([values, valids]).toMatchObject([{ rows: [{ count }] }, refusals]);
});
