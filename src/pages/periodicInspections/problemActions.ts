/*
 * Turns the step that a problem waits for into buttons. Both functions ask dueStep whether the
 * step is the user's and return an empty list if it isn't, so rights and responsibility are
 * decided there and not here. problemActions leads to the form of the step, while approveActions
 * sends the examination itself and then announces the change.
 */
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { perform, type RecordAction } from '#/records';
import {
  SEASON_INSPECTION_QUESTION_TYPE_CLOSED,
  SeasonExamine,
  type SeasonInspectionQuestion,
} from '#/services/periodicInspections';
import { inspectionsChanged } from './kinds';
import { dueStep, type ProblemView } from './problemSteps';

/** The actions for a problem that are the user's task. */
export function problemActions(
  navigation: MaybeNavigator,
  problem: SeasonInspectionQuestion,
  view: ProblemView,
): RecordAction[] {
  const step = dueStep(problem, view);
  if (!step) return [];
  const { isMonth } = view.kind;
  const { id: questionId, traceId, state } = problem;
  const params = { projectId: view.projectId, traceId, questionId };
  return [
    {
      text: t(step.text),
      tone: state === SEASON_INSPECTION_QUESTION_TYPE_CLOSED ? 'return' : 'main',
      // The state goes along because the form is chosen by it, and because the page compares it
      // with the loaded problem to notice that the step was taken meanwhile.
      onPress: () => storage.pushNext(navigation, step.page, { params, isMonth, state }),
    },
  ];
}

/** The action that approves a closed problem without opening a page. */
export function approveActions(problem: SeasonInspectionQuestion, view: ProblemView): RecordAction[] {
  // For a closed problem dueStep also demands that it is unexamined, so there is no button once
  // the examination is done.
  if (problem.state !== SEASON_INSPECTION_QUESTION_TYPE_CLOSED || !dueStep(problem, view)) return [];
  const { id: questionId, traceId, description = '' } = problem;
  const place = { projectId: view.projectId, traceId, questionId };
  const pass = async () => {
    const work = () => SeasonExamine({ ...place, props: { qualified: true } }, view.kind.isMonth);
    await perform(work, { busy: t('提交中...'), failed: t('提交失败') });
    // Also after a refusal, because the problem may have been examined already.
    inspectionsChanged();
  };
  return [
    {
      text: t('+ 通过'),
      tone: 'main',
      question: { title: t('确认通过？'), text: description, confirm: t('确定') },
      onPress: () => void pass(),
    },
  ];
}
