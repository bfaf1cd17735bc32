/*
 * Runs the list page against a small imitation of the server: an array of open nodes that the
 * mocked services read in pages. The tests cover what happens when a node changes while the list
 * reloads. The card must keep showing the saved node, and paging must not skip any of the others.
 */
import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { FlatList } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { predicates } from '#/rights/predicates';
import { type BuildingNode, getBuildNode, getBuildNodes, updateBuildNode } from '#/services/dashboards/buildingPlans';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { acceptNextTap } from '#/widgets/touches';
import { getOwnSegmentIds } from '../membership';
import { PicturePage } from '../nodes/PicturePage';
import BuildNodePage from './BuildNodePage';
import BuildNodePicturePage from './BuildNodePicturePage';

// Jest moves these calls above the imports, so the page already gets the mocks when it is loaded.
jest.mock('#/rights/AuthorityUtil');
jest.mock('#/services/dashboards/buildingPlans');
jest.mock('#/widgets/dates/DatePickerSheet');
jest.mock('../membership');
// The picture form renders nothing here. The second test takes the save function from the props of
// this mock and calls it directly.
jest.mock('../nodes/PicturePage', () => ({ PicturePage: jest.fn(() => null) }));

/**
 * With 25 nodes there are two pages: the first has 20 nodes and the second has 5.
 */
const PAGE = 20;
const place = { pid: 100, pname: '主体工程', projectId: 1, segmentId: 1, buildingId: 1, buildingName: '1号楼' };
/**
 * The nodes that the server still counts as open. A test may replace the array, and the next load
 * then sees the change.
 */
let open: BuildingNode[];

beforeEach(() => {
  acceptNextTap();
  open = Array.from({ length: PAGE + 5 }, (_, index) => ({
    ...place,
    id: index + 1,
    name: `${index + 1}层结构`,
    state: 'IN_PROGRESS',
  }));
  // Both conditions for the buttons are met: the right to modify is granted, and the own segment 1
  // is the segment of all the nodes.
  jest.spyOn(predicates, 'isBuildNodeModifyAll').mockReturnValue(true);
  jest.mocked(getOwnSegmentIds).mockResolvedValue([1]);
  // The picker answers at once with the current date, so a tap on the finish button needs no
  // further step.
  jest.mocked(openDatePicker).mockImplementation(({ onPick }) => onPick(new Date()));
  // Each load returns copies, as a real server would. A card therefore can't pass a test merely
  // because it shares an object with an earlier load.
  jest.mocked(getBuildNodes).mockImplementation(async ({ page = 0 } = {}) => ({
    content: open.slice(page * PAGE, (page + 1) * PAGE).map((node) => ({ ...node })),
    totalPages: Math.ceil(open.length / PAGE),
  }));
  jest.mocked(getBuildNode).mockImplementation(async (node) => node);
});

const inWindow = (pages: ReactNode) => (
  <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>{pages}</SafeAreaInsetsContext>
);

// After node 1 is finished, 24 nodes are left. Without a reload, the second page would start at
// index 20 of the shorter array, which is node 22, and node 21 would never be shown.
test('a finished node shows its state, and the next page of the list leaves out no open node', async () => {
  jest.mocked(updateBuildNode).mockImplementation(async (node) => {
    open = open.filter(({ id }) => id !== node.id);
    return { ...node, state: 'FINISHED' };
  });
  await render(inWindow(<BuildNodePage navigation={storage as never} />));
  await fireEvent.press(await screen.findByRole('button', { name: '任务完成 1层结构' }));
  expect(await screen.findByText('按时完成')).toBeTruthy();
  // The wait gives the list time to reload. The finished node is no longer in the server's answer
  // by then, but its card has to stay.
  await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
  expect(screen.getByText('按时完成')).toBeTruthy();
  await fireEvent(screen.UNSAFE_getByType(FlatList), 'endReached');
  expect(await screen.findByText('25层结构')).toBeTruthy();
  // getByText fails if there is no match or more than one, so this also finds nodes that are
  // listed twice.
  for (const { name } of open) expect(screen.getByText(String(name))).toBeTruthy();
});

test('a card shows a new photo even if the list has reloaded while the photo was taken', async () => {
  // The changed name comes only from the answer to the update, not from getBuildNodes. If it
  // appears, the card has taken over the saved node.
  jest.mocked(updateBuildNode).mockImplementation(async (node) => ({ ...node, responsibleUserName: '周敏' }));
  // Navigation is only recorded. The third argument of the call holds the params that the form
  // would get.
  const opened = jest.spyOn(storage, 'pushNext').mockImplementation();
  // The keys let React keep the same list mounted when the form is added beside it.
  const list = <BuildNodePage key="list" navigation={storage as never} />;
  const { rerender } = await render(inWindow([list]));
  await fireEvent.press(await screen.findByRole('button', { name: '现场照片 1层结构' }));
  const route = { key: 'picture', name: 'BuildNodePicturePage', params: opened.mock.calls[0]?.[2] };
  const form = <BuildNodePicturePage key="form" {...({ navigation: storage, route } as any)} />;
  await rerender(inWindow([list, form]));
  // The reload replaces the node objects in the list while the form still holds the earlier one.
  // The save has to reach the card all the same.
  await fireEvent(screen.UNSAFE_getByType(FlatList), 'refresh');
  await act(() => new Promise(setImmediate));
  const { save } = jest.mocked(PicturePage).mock.lastCall?.[0] ?? {};
  await act(async () => save?.({ description: '', files: [] }, { projectId: 1 }, 'key'));
  expect(await screen.findByText('责任人：周敏')).toBeTruthy();
});
