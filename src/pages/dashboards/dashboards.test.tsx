/*
 * Renders whole dashboard pages and one report section against mocked services, and checks the
 * texts and buttons that a user would find. Each test first sets the answers of the services its
 * page calls, then renders, and waits with findBy queries until the loaded content appears. Later
 * steps such as a press, a refresh or a late answer run inside act, so that the state updates they
 * cause are applied before the next check.
 */
import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { FlatList } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { predicates } from '#/rights/predicates';
import {
  getBuildCurrentNode,
  getBuildStandards,
  getMilestones,
  getProjectsSimple,
} from '#/services/dashboards/buildingPlans';
import { getInternalNodes } from '#/services/dashboards/internalPlans';
import { getDeptNodesList, getDeptSegmentPicture, getDeptSegmentsList } from '#/services/dashboards/weeklyReports';
import { ConstructionProgressSectionView } from './analysis/progressSections';
import InternalNodePage from './internal/InternalNodePage';
import { getOwnDepartmentIds, ownDepartmentsIfKnown } from './membership';
import BuildInfoPage from './projects/BuildInfoPage';
import MyProjectPage from './projects/MyProjectPage';

// babel-jest moves these calls above the imports, so the pages already receive the mocked modules
// when they are loaded.
jest.mock('#/services/dashboards/buildingPlans');
jest.mock('#/services/dashboards/internalPlans');
jest.mock('#/services/dashboards/weeklyReports');
jest.mock('./membership');

/**
 * Supplies zero insets directly, so that pages reading the context need no native provider.
 */
const show = (page: ReactElement) =>
  render(<SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>{page}</SafeAreaInsetsContext>);

/**
 * Without a zone the text is read as local time. A bare '2026-12-28' would be read as UTC and
 * could fall on the previous day west of Greenwich.
 */
const day = (text: string) => new Date(`${text}T00:00:00`).getTime();

test('the weekly report distinguishes finished nodes from those that are only due', async () => {
  jest.mocked(getDeptSegmentsList).mockResolvedValue([{ id: 1, name: '一标段' }]);
  jest.mocked(getDeptSegmentPicture).mockResolvedValue({});
  const node = { projectId: 2301, segmentId: 1, buildingId: 1, buildingName: '1号楼' };
  // The three nodes cover one state each: finished on 2026-12-28, unfinished though planned for
  // 2026-12-30, and in progress with a plan of 2027-05-01, well after the period ends.
  jest.mocked(getDeptNodesList).mockResolvedValue([
    { ...node, id: 1, name: '主体封顶', state: 'FINISHED', actualEndDate: day('2026-12-28') },
    { ...node, id: 2, name: '砌体完成', state: 'UNFINISHED', plannedEndDate: day('2026-12-30') },
    { ...node, id: 3, name: '竣工验收', state: 'IN_PROGRESS', plannedEndDate: day('2027-05-01') },
  ]);
  await render(
    <ConstructionProgressSectionView
      period={{ projectId: 2301, startTime: '2026-12-26', endTime: '2027-01-02' }}
      isWeek
    />,
  );
  const section = await screen.findByRole('button', { name: /一标段/ });
  // The nodes are looked for after the section has been pressed. The async act also waits for
  // promises that the press sets off.
  await act(async () => section.props.onClick());
  expect(screen.getByText('1号楼  主体封顶\n按时完成  2026-12-28')).toBeTruthy();
  expect(screen.getByText('1号楼  砌体完成\n逾期未完成  计划完成日期：2026-12-30')).toBeTruthy();
  expect(screen.getByText('1号楼  竣工验收\n进行中  计划完成日期：2027-05-01')).toBeTruthy();
});

test('a user with the right to change all nodes can set the finish date in any state', async () => {
  jest.spyOn(predicates, 'isInternalNodeModifyAll').mockReturnValue(true);
  // With no departments of their own, the user can owe the buttons to nothing but the mocked
  // right.
  jest.mocked(ownDepartmentsIfKnown).mockResolvedValue([]);
  const node = { projectId: 2301, segmentId: 1 };
  jest.mocked(getInternalNodes).mockResolvedValue({
    content: [
      { ...node, id: 1, name: '开盘准备', state: 'IN_PROGRESS' },
      { ...node, id: 2, name: '总包招标', state: 'FINISHED', actualEndDate: day('2026-12-12') },
    ],
  });
  const data = { segmentData: { id: 1, projectId: 2301 }, projectData: { id: 2301 } };
  await show(<InternalNodePage navigation={storage as never} route={{ params: { data } } as never} />);
  // The pattern wants the action and the node's name in one label, so each node must have its own
  // button, the finished one as well as the one in progress.
  for (const name of [/修改完成时间.*总包招标/, /修改完成时间.*开盘准备/]) {
    expect(await screen.findByRole('button', { name })).toBeTruthy();
  }
});

test('the to-do list shows the nodes of the known departments at once, and then those of a new one', async () => {
  // A placeholder for the type checker. The promise below runs its executor at once, so the real
  // resolver is in place before the page renders.
  let finish: (departments: number[]) => void = () => undefined;
  let known = [501];
  const current = new Promise<number[]>((resolve) => {
    finish = resolve;
  });
  // A call with reload waits for the promise that the test controls, while a plain call answers at
  // once. This holds the page in the moment between the known and the current departments.
  jest.mocked(getOwnDepartmentIds).mockImplementation(async (reload) => (reload ? current : known));
  // Returns one node per requested department, so the visible texts tell which departments the
  // page asked for.
  jest.mocked(getInternalNodes).mockImplementation(async ({ responsibleDepts = [] }) => ({
    content: responsibleDepts.map((id) => ({ id, name: `部门${id}的节点`, projectId: 2301 })),
  }));
  await show(<InternalNodePage navigation={storage as never} route={{}} />);
  expect(await screen.findByText('部门501的节点')).toBeTruthy();
  // Changed before the promise resolves, so plain calls and reloads agree on 501 and 502 from here
  // on.
  known = [501, 502];
  await act(async () => finish(known));
  expect(await screen.findByText('部门502的节点')).toBeTruthy();
});

test('a building also shows the milestones that have no date yet', async () => {
  // Zero floors is a real value and must appear as '0', not be dropped as if it were empty.
  jest.mocked(getBuildStandards).mockResolvedValue({ undergroundNumber: 0 });
  jest.mocked(getBuildCurrentNode).mockResolvedValue({});
  // One milestone has a date. The other one looked for below has none and must be listed all the
  // same.
  jest.mocked(getMilestones).mockResolvedValue({ zhuangjikaigong: day('2026-03-01') });
  const params = { building: { id: 1, name: '1号楼' }, segmentData: {}, projectData: { id: 2301 } };
  await show(<BuildInfoPage navigation={storage as never} route={{ params }} />);
  expect(await screen.findByText('2026-03-01')).toBeTruthy();
  expect(screen.getByText(/首次开盘一级节点/)).toBeTruthy();
  expect(screen.getByText('0')).toBeTruthy();
});

test('if the projects cannot be reloaded, the known ones stay and the user is told', async () => {
  // Answers the first load alone; the rejection set below applies to the calls after it.
  jest.mocked(getProjectsSimple).mockResolvedValueOnce([{ id: 2301, name: '一期', projectName: '云栖湖' }]);
  await show(<MyProjectPage navigation={storage as never} route={{}} />);
  await screen.findByText('云栖湖');
  jest.mocked(getProjectsSimple).mockRejectedValue(new Error());
  // Fires the list's refresh event directly, since the test has no pull gesture.
  await act(async () => fireEvent(screen.UNSAFE_getByType(FlatList), 'refresh'));
  expect(await screen.findByText('加载失败')).toBeTruthy();
  expect(screen.getByText('云栖湖')).toBeTruthy();
});
