/*
 * Renders the page with mocked services, selects one more building and checks what the page hands
 * back on confirming.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import * as setup from '#/services/projectSetup';
import ChooseBuildPage from './ChooseBuildPage';

jest.mock('#/widgets/Page', () => ({ Page: ({ children }: { children: unknown }) => children }));

test('a section keeps a building that it shares with another one, but not one that it has lost', async () => {
  const [shared, free, lost] = [
    { id: 11, name: '1号楼' },
    { id: 12, name: '2号楼' },
    { id: 13, name: '3号楼' },
  ] as const;
  jest.spyOn(setup, 'getBuildingList').mockResolvedValue([shared, free, lost]);
  // Section 1 is the one being edited. Building 11 is in both sections and stays, 12 is in none
  // and is offered, and 13 is only in section 2, so it drops out of the selection.
  jest.spyOn(setup, 'getSegmentList').mockResolvedValue([
    { id: 1, name: '一标段', buildings: [shared] },
    { id: 2, name: '二标段', buildings: [shared, lost] },
  ]);
  const onChoose = jest.fn();
  // The section id is the string '1' here but the number 1 in the list, so the test also needs
  // `sameId` to match the two.
  const params = { projectId: 2001, tenantId: 101, segmentId: '1', selectBuildings: [shared, lost], onChoose };
  const navigation = { dispatch: () => undefined, getState: () => ({ routes: [] }) } as never;
  await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <ChooseBuildPage navigation={navigation} route={{ key: 'choice', params }} />
    </SafeAreaInsetsContext>,
  );
  await fireEvent.press(await screen.findByText('2号楼'));
  await fireEvent.press(screen.getByText('确定'));
  // The order matters: kept buildings come first, and a newly pressed one is appended.
  expect(onChoose).toHaveBeenCalledWith([shared, free]);
});
