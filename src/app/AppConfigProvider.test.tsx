import '#/platform/testing/browserStorage';
import { act, render } from '@testing-library/react-native';
import { useEffect } from 'react';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import * as keyValue from '#/platform/storage/keyValue';
import { AppConfigProvider, AppThemeContainer } from './AppConfigProvider';

const mounted = jest.fn();

function Page() {
  useEffect(mounted, []);
  return null;
}

test("at a start with a tenant's theme, the first page is mounted only once", async () => {
  storage.saveLoginToken('token', '1');
  storage.saveLastTenant('103');
  storage.saveCustomConfig({ commonConfig: { theme: { enable: true, theme: 'darkBlue' } } });
  AppTheme.syncTheme();
  const start = () =>
    render(
      <AppConfigProvider>
        <AppThemeContainer>
          <Page />
        </AppThemeContainer>
      </AppConfigProvider>,
    );
  const before = start();
  AppTheme.syncTheme();
  before.unmount();
  mounted.mockClear();

  const read = jest.spyOn(keyValue, 'getItem');
  start();
  await act(async () => expect(await read.mock.results[0]?.value).toContain('darkBlue'));
  expect(mounted).toHaveBeenCalledTimes(1);
});
