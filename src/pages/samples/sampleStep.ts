import type { Id } from '#/core/ids';
import { isMe } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import type { Sample } from '#/services/samples';
import {
  SAMPlE_PROJECT_EVALUATION_RESPONSIBLE,
  SAMPlE_PROJECT_EVALUATION_REVIEWER,
  SAMPlE_PROJECT_EVALUATION_SELF,
} from './states';

interface SampleStep {
  text: string;
  page: 'SelfEvaluationPage' | 'EvaluationPage';
  params: { evaluationType?: string; evaluationId?: Id };
}

const hasRightTo: Record<string, () => boolean> = {
  [SAMPlE_PROJECT_EVALUATION_SELF]: () => predicates.isSelfEvaluation(),
  [SAMPlE_PROJECT_EVALUATION_REVIEWER]: () => predicates.isEvaluation(),
  [SAMPlE_PROJECT_EVALUATION_RESPONSIBLE]: () => predicates.isFinalEvaluation(),
};

/**
 * The evaluation for which the sample names this user. It does not check the user's rights, because they may not be
 * loaded when a form is restored after a new login.
 */
export function ownEvaluation(sample: Sample): SampleStep | undefined {
  const { nextStep: evaluationType, reviewers = [], reviewerEvaluationComplete } = sample;
  switch (evaluationType) {
    case SAMPlE_PROJECT_EVALUATION_SELF: {
      if (!isMe(sample.constructionUserId)) return undefined;
      return { text: '+ 施工自评', page: 'SelfEvaluationPage', params: {} };
    }
    case SAMPlE_PROJECT_EVALUATION_REVIEWER: {
      const own = reviewers.find(({ userId, evaluationId, passed }) => isMe(userId) && !(evaluationId && passed));
      if (reviewerEvaluationComplete || !own) return undefined;
      const { evaluationId } = own;
      return { text: '+ 点评验收', page: 'EvaluationPage', params: { evaluationType, evaluationId } };
    }
    case SAMPlE_PROJECT_EVALUATION_RESPONSIBLE: {
      if (!reviewerEvaluationComplete || !isMe(sample.responsibleUserId)) return undefined;
      const { finalEvaluationId: evaluationId } = sample;
      return { text: '+ 最终验收', page: 'EvaluationPage', params: { evaluationType, evaluationId } };
    }
    default:
      return undefined;
  }
}

/** The evaluation that a sample waits for, if the user may do it. */
export const sampleStep = (sample: Sample): SampleStep | undefined =>
  hasRightTo[sample.nextStep ?? '']?.() ? ownEvaluation(sample) : undefined;
