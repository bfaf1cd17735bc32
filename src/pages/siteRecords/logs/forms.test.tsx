/*
 * Checks that the form for a new log keeps the preloaded weather when it is submitted after the
 * date has changed.
 */
import '#/platform/testing/browserStorage';
import { renderHook } from '@testing-library/react-native';
import { makeForm } from '#/forms/engine';
import type { RecordFormOptions } from '#/records/form/useRecordForm';
import { ConstructionLogAddPage } from './forms';

/**
 * The `mock` prefix matters: Jest moves `jest.mock` calls to the top and lets their factories use
 * only outside variables named this way.
 */
const mockOpened: Partial<RecordFormOptions> = {};
jest.mock('#/records', () => ({
  ...jest.requireActual('#/records'),
  // Keeps the options for the test. `Object.assign` returns the object, which is truthy, so the
  // hook's result is the form that is not ready.
  useRecordForm: (options: RecordFormOptions) => Object.assign(mockOpened, options) && { isReady: false },
}));
jest.mock('#/services/siteRecords/weather', () => ({
  getProjectWeatherInfo: async () => ({ data: { weather: '晴' } }),
}));

afterEach(() => jest.useRealTimers());

test('a log that is sent after midnight keeps the weather of its day', async () => {
  jest.useFakeTimers({ now: new Date('2027-01-02T23:58:00') });
  renderHook(() => ConstructionLogAddPage({ navigation: {} as never, route: { key: '', name: '', params: {} } }));
  const doSubmit = jest.fn();
  const form = makeForm(mockOpened.makeFields ?? (() => []));
  form.settings = { doSubmit };
  // Moves the clock from 23:58 to 00:03 and also lets the weather promise settle.
  await jest.advanceTimersByTimeAsync(5 * 60_000);
  await form.submit();
  expect(doSubmit.mock.lastCall[0].values).toMatchObject({ recordDate: '2027-01-02', weather: '晴' });
});
