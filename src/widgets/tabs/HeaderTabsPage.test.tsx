/*
 * Checks that a list in a tab loads again when its tab is shown again, using a section that prints
 * the number of its records.
 */
import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { AppText } from '../AppText';
import { useRecords } from '../lists/useRecords';
import { HeaderTabsPage } from './HeaderTabsPage';

function Sections({ load }: { load: () => { id: number }[] }) {
  const { records } = useRecords({ load, query: null });
  return <AppText>{`${records.length}项`}</AppText>;
}

test('a tab reloads its list when the user comes back to it', async () => {
  // `load` copies this array at each call, so a later load sees what was added since.
  const reports = [{ id: 1 }];
  await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <HeaderTabsPage
        navigation={null}
        title="运营分析"
        tabs={[
          { key: 'week', title: '周报', render: () => <Sections load={() => [...reports]} /> },
          { key: 'garage', title: '车库', render: () => null },
        ]}
      />
    </SafeAreaInsetsContext>,
  );
  expect(await screen.findByText('1项')).toBeTruthy();
  // The tab bar calls `preventDefault` on the press event, so the simulated event has to bring
  // one.
  await fireEvent.press(screen.getByRole('tab', { name: '车库' }), { preventDefault: () => undefined });
  // The record arrives while the list's tab is hidden.
  await act(async () => void reports.push({ id: 2 }));
  await fireEvent.press(screen.getByRole('tab', { name: '周报' }), { preventDefault: () => undefined });
  expect(await screen.findByText('2项')).toBeTruthy();
});
