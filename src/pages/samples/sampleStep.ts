import type { Id } from '#/core/ids';
import { isMe } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import type { Sample } from '#/services/samples';
import {
  SAMPlE_PROJECT_EVALUATION_RESPONSIBLE,
  SAMPlE_PROJECT_EVALUATION_REVIEWER,
  SAMPlE_PROJECT_EVALUATION_SELF,
} from './states';

export interface SampleStep {
  text: string;
  page: 'SelfEvaluationPage' | 'EvaluationPage';
  params: { evaluationType?: string; evaluationId?: Id };
}

/** The evaluation that a sample waits for, if it is the user's. */
export function sampleStep(sample: Sample): SampleStep | undefined {
  const { nextStep: evaluationType, reviewers = [], reviewerEvaluationComplete } = sample;
  switch (evaluationType) {
    case SAMPlE_PROJECT_EVALUATION_SELF: {
      if (!isMe(sample.constructionUserId) || !predicates.isSelfEvaluation()) return undefined;
      return { text: '+ 施工自评', page: 'SelfEvaluationPage', params: {} };
    }
    case SAMPlE_PROJECT_EVALUATION_REVIEWER: {
      const own = reviewers.find(({ userId, evaluationId, passed }) => isMe(userId) && !(evaluationId && passed));
      if (reviewerEvaluationComplete || !own || !predicates.isEvaluation()) return undefined;
      const { evaluationId } = own;
      return { text: '+ 点评验收', page: 'EvaluationPage', params: { evaluationType, evaluationId } };
    }
    case SAMPlE_PROJECT_EVALUATION_RESPONSIBLE: {
      const isOwn = isMe(sample.responsibleUserId) && predicates.isFinalEvaluation();
      if (!reviewerEvaluationComplete || !isOwn) return undefined;
      const { finalEvaluationId: evaluationId } = sample;
      return { text: '+ 最终验收', page: 'EvaluationPage', params: { evaluationType, evaluationId } };
    }
    default:
      return undefined;
  }
}
