import { EditionConfig } from '#/core/edition';
import { type Id, sameId } from '#/core/ids';
import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';
import { stateTag } from '#/core/tokens';
import { isMe } from '#/rights/persons';
import {
  SEASON_INSPECTION_QUESTION_TYPE_CLOSED,
  SEASON_INSPECTION_QUESTION_TYPE_CONFIRM,
  SEASON_INSPECTION_QUESTION_TYPE_RECTION,
  SEASON_INSPECTION_QUESTION_TYPE_REJECT,
  SEASON_INSPECTION_QUESTION_TYPE_REVIEW,
  SEASON_INSPECTION_QUESTION_TYPE_UNRECHECK,
  type SeasonInspectionQuestion,
} from '#/services/periodicInspections';
import type { InspectionKind } from './kinds';

const states: Record<string, [name: string, meaning: keyof typeof stateTag]> = {
  [SEASON_INSPECTION_QUESTION_TYPE_RECTION]: ['待整改', 'act'],
  [SEASON_INSPECTION_QUESTION_TYPE_REVIEW]: ['待复查', 'waiting'],
  [SEASON_INSPECTION_QUESTION_TYPE_CONFIRM]: ['待确认', 'waiting'],
  [SEASON_INSPECTION_QUESTION_TYPE_CLOSED]: ['已关闭', 'done'],
  [SEASON_INSPECTION_QUESTION_TYPE_UNRECHECK]: ['待复核', 'waiting'],
  [SEASON_INSPECTION_QUESTION_TYPE_REJECT]: ['已驳回', 'act'],
};

/** The label and the colours of a problem's state. */
export const stateOf = (state = '') => {
  const [name = '', meaning = 'draft'] = states[state] ?? [];
  return { name, colours: stateTag[meaning] };
};

/** The types of responsible units, each with its old and its new code. They decide who takes the next step. */
const units = {
  construction: ['Construction_Dept', 'V2_Construction_Dept'],
  supervision: ['Supervision_Dept', 'V2_Supervision_Dept'],
  projectCompany: ['V2_Project_Company'],
};

type Unit = keyof typeof units;

export const isUnit = (unit: Unit, code = ''): boolean => units[unit].includes(code);

const isOwnUnit: Record<Unit, () => boolean> = {
  construction: () => storage.isSGDW(),
  supervision: () => storage.isJLDW(),
  projectCompany: () => storage.isJSDW(),
};

const unitOf = (code?: string) => (Object.keys(units) as Unit[]).find((unit) => isUnit(unit, code));

const isResponsible = ({ instituteCode, responsibleCompanyId }: SeasonInspectionQuestion): boolean => {
  const unit = unitOf(instituteCode);
  const isOwnFirm = !responsibleCompanyId || sameId(responsibleCompanyId, storage.getMyCorperationId());
  return !!unit && isOwnUnit[unit]() && isOwnFirm;
};

/** The owner reviews all units, the supervisor only the contractors. */
const isReviewer = ({ instituteCode }: SeasonInspectionQuestion): boolean => {
  const unit = unitOf(instituteCode);
  return !!unit && (storage.isJSDW() || (storage.isJLDW() && unit === 'construction'));
};

export const isTraceCommitted = (state = ''): boolean => ['COMMITTED', 'ARCHIVED'].includes(state);

/** The project and kind of inspection of a problem, and whether that inspection was submitted as a whole. */
export interface ProblemView {
  projectId: Id;
  kind: InspectionKind;
  isCommitted: boolean;
}

/** Work on the problems starts after they have been submitted, when no more can be added. */
const mayWork = (
  { questionCategory, questionCategoryState }: SeasonInspectionQuestion,
  { isCommitted }: ProblemView,
) => (questionCategory ? questionCategoryState === 'COMMITTED' : isCommitted);

/** The problem was found, but its inspection has not been submitted, so nobody has to act yet. */
export const isNotSubmitted = (
  { state, questionCategory, questionCategoryState }: SeasonInspectionQuestion,
  { isCommitted }: ProblemView,
): boolean =>
  state === SEASON_INSPECTION_QUESTION_TYPE_RECTION &&
  !(questionCategory ? isTraceCommitted(questionCategoryState) : isCommitted);

const mayExamine = ({ questionCategoryState }: SeasonInspectionQuestion, { kind, isCommitted }: ProblemView) =>
  kind.mayExamine() && (isCommitted || isTraceCommitted(questionCategoryState));

const isUnexamined = ({ procedureType }: SeasonInspectionQuestion) => procedureType === 'NORMALUNEXAMINED';

/**
 * Whether a problem still waits for the step that answers this state. This does not check the user's rights, because
 * they may not be loaded when a form is restored after a new login.
 */
export const waitsAt = (state: string, problem: SeasonInspectionQuestion): boolean =>
  problem.state === state && (state !== SEASON_INSPECTION_QUESTION_TYPE_CLOSED || isUnexamined(problem));

interface ProblemStep {
  text: string;
  page: PageName;
  isMine: (problem: SeasonInspectionQuestion, view: ProblemView) => boolean;
}

const steps: Record<string, ProblemStep> = {
  [SEASON_INSPECTION_QUESTION_TYPE_RECTION]: {
    text: '+ 整改',
    page: 'ProblemRepairReviewPage',
    isMine: (problem, view) => mayWork(problem, view) && view.kind.mayRectify() && isResponsible(problem),
  },
  [SEASON_INSPECTION_QUESTION_TYPE_REVIEW]: {
    text: '+ 复查',
    page: 'ProblemRepairReviewPage',
    isMine: (problem, view) => mayWork(problem, view) && view.kind.mayReview() && isReviewer(problem),
  },
  [SEASON_INSPECTION_QUESTION_TYPE_CONFIRM]: {
    text: '+ 问题确认',
    page: 'ProblemConfirmPage',
    isMine: ({ confirmUserId }, { kind }) =>
      isMe(confirmUserId) && (kind.mayCreate() || EditionConfig.disableSeasonMonthConfirm()),
  },
  [SEASON_INSPECTION_QUESTION_TYPE_CLOSED]: {
    text: '+ 驳回',
    page: 'ProblemRejectPage',
    isMine: (problem, view) => isUnexamined(problem) && mayExamine(problem, view),
  },
  [SEASON_INSPECTION_QUESTION_TYPE_UNRECHECK]: {
    text: '+ 复核',
    page: 'ProblemConfirmPage',
    isMine: (problem, view) => isMe(problem.examineUserId) && mayExamine(problem, view),
  },
};

/** The step that a problem waits for, if the user has to take it. */
export const dueStep = (problem: SeasonInspectionQuestion, view: ProblemView): ProblemStep | undefined => {
  const step = steps[problem.state];
  return step?.isMine(problem, view) ? step : undefined;
};

export interface StepParams {
  params: { projectId: Id; traceId: Id; questionId: Id };
  isMonth: boolean;
  /** The state that the step answers. */
  state: string;
}
