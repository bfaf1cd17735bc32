import { formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { RecordCard, StateTag } from '#/records';
import { RecordSummary } from '#/records/RecordSummary';
import type { SeasonInspectionQuestion } from '#/services/periodicInspections';
import { passing, problemActions } from './problemActions';
import { type ProblemView, stateOf } from './problemSteps';

interface Props {
  navigation: Navigator;
  problem: SeasonInspectionQuestion;
  view: ProblemView;
}

/** A problem in the list of its inspection. */
export function ProblemCard({ navigation, problem, view }: Props) {
  const { id, traceId, description, files, videos, responsibleCompanyName, instituteName, leafQuestionType } = problem;
  const { name, colours } = stateOf(problem.state);
  const open = () =>
    storage.pushNext(navigation, 'SeasonInspectionProblemDetailPage', {
      traceId,
      projectId: view.projectId,
      questionId: id,
      isCreateReviewRepair: view.isCommitted,
      isMonth: view.kind.isMonth,
    });
  return (
    <RecordCard
      title={formatUnixtimestamp(problem.updateTime)}
      state={!!name && <StateTag text={t(name)} colours={colours} />}
      label={description}
      actions={[...problemActions(navigation, problem, view), ...passing(problem, view)]}
      onPress={open}
    >
      <RecordSummary
        files={files}
        videos={videos}
        text={description}
        note={[responsibleCompanyName || instituteName, leafQuestionType?.name].filter(Boolean).join(' · ')}
      />
    </RecordCard>
  );
}
