/*
 * Checks that a firm which the form picks by itself for a stored record counts as a change and
 * reaches the merged values.
 */
import '#/platform/testing/browserStorage';
import { render, screen } from '@testing-library/react-native';
import { FormFields, makeForm, markUserSet } from '#/forms/engine';
import { mergeIntoLatest } from '#/records/form/mergeIntoLatest';
import * as requests from '#/services/materials/entryRecords';
import { makeFields } from './fields';

test('a stored record without a firm is saved with the one that the form has filled in', async () => {
  jest.spyOn(requests, 'equipmentAcceptanceCompanies').mockResolvedValue([{ id: '21', name: '建工一公司' }]);
  const fieldsOf = () => markUserSet(makeFields({ id: 7, facilityName: '防火门' }));
  const form = makeForm(fieldsOf);
  // A record with an id opens at the confirmation step, where the row that loads the firms and
  // picks the first one is not visible.
  form.setValue('editType', 'base');
  render(<FormFields form={form} />);
  // The firm is chosen after the list has loaded, so merging earlier would miss it.
  await screen.findByText('建工一公司');
  expect(await mergeIntoLatest(form, fieldsOf, fieldsOf)).toMatchObject({ acceptanceCompanyName: '建工一公司' });
});
