/*
 * Checks that the submit button stays away while the details of the inspection are loading. The
 * test resolves that request by hand, so it can look at the page before and after the answer.
 */
import '#/platform/testing/browserStorage';
import { act, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { predicates } from '#/rights/predicates';
import * as inspections from '#/services/periodicInspections';
import ProblemListPage from './ProblemListPage';

jest.mock('#/widgets/Page', () => ({ Page: ({ children }: { children: unknown }) => children }));

test('an inspection that a link has opened is only submitted once it is known whether it has categories', async () => {
  jest.spyOn(predicates, 'isCreateMonthProblem').mockReturnValue(true);
  jest.spyOn(inspections, 'getSeasonInspectionQuestionList').mockResolvedValue({ content: [] });
  jest.spyOn(inspections, 'getInstituteCodeAndTypes').mockResolvedValue([]);
  jest.spyOn(inspections, 'getQuestionCategoryList').mockResolvedValue([]);
  let answer: (trace: inspections.SeasonInspectionTrace) => void = () => undefined;
  // A promise runs its executor at once, so `answer` is the real resolver before the page is
  // rendered.
  const loading = new Promise<inspections.SeasonInspectionTrace>((resolve) => {
    answer = resolve;
  });
  jest.spyOn(inspections, 'getSeasonInspectionDetail').mockReturnValue(loading);
  // Without a `manualCreateDate` the page has to wait for the details.
  const opened = { id: '6001', state: 'UNCOMMITTED', name: '月检', isMonth: true };
  await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <ProblemListPage navigation={{} as never} route={{ params: opened }} />
    </SafeAreaInsetsContext>,
  );
  // Waiting for the empty list first shows that the page has rendered, so a missing button means
  // something.
  await screen.findByText('暂无数据');
  expect(screen.queryByText('提交')).toBeNull();
  await act(async () => answer({ id: 6001, state: 'UNCOMMITTED', qualityQuestionState: 'UNCOMMITTED' }));
  expect(screen.getByText('提交')).toBeTruthy();
});
