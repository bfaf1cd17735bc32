/*
 * Draws one problem of a periodic inspection as a card with its state, deadline, responsible party
 * and the actions open to the user. Pressing the card opens the detail page, which gets from
 * `view` whether the inspection is committed and so need not load the inspection.
 */
import { formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { RecordCard, StateTag } from '#/records';
import { RecordSummary } from '#/records/RecordSummary';
import { SEASON_INSPECTION_QUESTION_TYPE_CLOSED, type SeasonInspectionQuestion } from '#/services/periodicInspections';
import { dayOf } from './ProblemHistory';
import { approveActions, problemActions } from './problemActions';
import { isNotSubmitted, type ProblemView, stateOf } from './problemSteps';

interface Props {
  navigation: Navigator;
  problem: SeasonInspectionQuestion;
  view: ProblemView;
}

/** A problem in the list of its inspection. */
export function ProblemCard({ navigation, problem, view }: Props) {
  const { id, traceId, description, files, videos, responsibleCompanyName, instituteName, leafQuestionType } = problem;
  const { name, colours } = stateOf(problem.state);
  const isOpen = problem.state !== SEASON_INSPECTION_QUESTION_TYPE_CLOSED;
  // False for a closed problem, which then shows no deadline. The filter on the note below drops
  // it with the other empty parts, so no stray separator remains.
  const deadline = isOpen && dayOf(problem.rectificationDate);
  // `state` is the one this list shows. The detail page passes it to `useReloadIfOutdated`
  // together with the state it has loaded.
  const open = () =>
    storage.pushNext(navigation, 'SeasonInspectionProblemDetailPage', {
      traceId,
      projectId: view.projectId,
      questionId: id,
      isCreateReviewRepair: view.isCommitted,
      isMonth: view.kind.isMonth,
      state: problem.state,
    });
  return (
    <RecordCard
      title={formatUnixtimestamp(problem.updateTime)}
      state={!!name && <StateTag text={t(name)} colours={colours} />}
      note={isNotSubmitted(problem, view) ? t('未提交') : undefined}
      label={description}
      actions={[...problemActions(navigation, problem, view), ...approveActions(problem, view)]}
      onPress={open}
    >
      <RecordSummary
        files={files}
        videos={videos}
        text={description}
        note={[
          deadline && `${t('整改期限：')}${deadline}`,
          responsibleCompanyName || instituteName,
          leafQuestionType?.name,
        ]
          .filter(Boolean)
          .join(' · ')}
      />
    </RecordCard>
  );
}
