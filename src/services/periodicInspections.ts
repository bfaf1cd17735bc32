/*
 * Builds the requests for monthly and quarterly inspections of a project: the inspections, their
 * problems, the steps taken on a problem and the catalogue of checks. Small path builders nest
 * into each other, from the list of inspections down to the problems of one, so a single flag
 * switches a whole path between `month` and `quarter`. Nothing is kept between calls, so callers
 * pass the ids each time. Ids go into the path, while new content travels separately as `props` in
 * the body. The monthly names at the end forward with the flag set, except the list of problems,
 * which builds its own query.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { read, readList, readPage, readRecord, recordOf, send } from '#/transport/ask';
import { RequestError } from '#/transport/request';
import type { BillFileRecord } from './bills';

/** The states of a problem. Only the server changes them. */
export const SEASON_INSPECTION_QUESTION_TYPE_RECTION = 'UNRECTIFIED';
/**
 * The constants for review, confirmation and recheck are named after the step that is still to
 * come, so `..._REVIEW` has the value of a problem that is not reviewed yet.
 */
export const SEASON_INSPECTION_QUESTION_TYPE_REVIEW = 'UNREVIEWED';
export const SEASON_INSPECTION_QUESTION_TYPE_CONFIRM = 'UNCONFIRMED';
export const SEASON_INSPECTION_QUESTION_TYPE_CLOSED = 'CLOSED';
export const SEASON_INSPECTION_QUESTION_TYPE_UNRECHECK = 'UNRECHECK';
export const SEASON_INSPECTION_QUESTION_TYPE_REJECT = 'REJECT';

/** A monthly or quarterly inspection of a project, which collects problems. */
export interface SeasonInspectionTrace {
  id: Id;
  name?: string;
  /** "UNCOMMITTED", "COMMITTED" or "ARCHIVED". */
  state?: string;
  /**
   * The list of inspections is sorted by this date, latest first.
   */
  manualCreateDate?: number;
  responsibleUserNames?: string;
  /** Only set if the categories of problems are submitted separately. */
  qualityQuestionState?: string;
  safetyQuestionState?: string;
  otherQuestionState?: string;
  traceBadgeInfo?: { totalUnreadCount?: number };
}

export interface QuestionCategory {
  code: string;
  name: string;
}

/** A node of the catalogue of checks. The roots are the types of responsible units, the leaves are the checks. */
export interface InstituteQuestionType {
  code: string;
  name: string;
  /**
   * The `code` of the node above. The catalogue arrives as a flat list, and this is the link from
   * which a tree can be built.
   */
  parentCode?: string;
  /** An explanation of the check. */
  information?: string;
}

/** A step in the handling of a problem. */
export interface QuestionProcedure {
  id: Id;
  /**
   * The part `string & {}` accepts other strings too, while editors can still suggest the known
   * names. Code that branches on the type therefore needs a case for an unknown one.
   */
  billType: 'Rectification' | 'Review' | 'Confirm' | 'Recheck' | 'Examine' | (string & {});
  description?: string;
  files?: BillFileRecord[];
  videos?: BillFileRecord[];
  docs?: BillFileRecord[];
  createTime?: number;
  creatorName?: string;
  userDeptName?: string;
  rectificationDate?: number;
  qualified?: boolean;
}

export interface SeasonInspectionQuestion {
  id: Id;
  traceId: Id;
  state: string;
  description?: string;
  files?: BillFileRecord[];
  videos?: BillFileRecord[];
  rectificationMeasurement?: string;
  instituteCode?: string;
  instituteName?: string;
  responsibleCompanyId?: Id;
  responsibleCompanyName?: string;
  leafQuestionType?: QuestionCategory;
  parentQuestionType?: QuestionCategory;
  rectificationDate?: number;
  rectificationPeriod?: string;
  confirmUserId?: Id;
  confirmUserName?: string;
  examineUserId?: Id;
  /** "NORMALUNEXAMINED" if a closed problem is not examined yet. */
  procedureType?: string;
  questionCategory?: string;
  questionCategoryState?: string;
  creatorName?: string;
  createTime?: number;
  userDeptName?: string;
  /**
   * Lists of problems are sorted by this time, latest first, so a problem can move between pages
   * while a user scrolls.
   */
  updateTime?: number;
  /** The problem from which this one followed, and the one that followed from it. */
  parentId?: Id;
  childId?: Id;
  questionProcedures?: QuestionProcedure[];
}

interface OfTrace {
  projectId: Id;
  traceId: Id;
}

interface OfQuestion extends OfTrace {
  questionId: Id;
}

/**
 * The content stays apart in `props`, so the ids for the path never get mixed into the body.
 */
type Step = OfQuestion & { props: object };

interface QuestionFilter extends OfTrace {
  states?: readonly string[];
  institutions?: readonly string[];
  questionCategories?: readonly string[];
  page: number;
  size: number;
}

/**
 * A missing flag counts as quarterly. Forgetting it for a monthly inspection gives no error here,
 * only a different path.
 */
const kind = (isMonth?: boolean) => (isMonth ? 'month' : 'quarter');
const traces = (projectId: Id, isMonth?: boolean) => `/quality/${projectId}/${kind(isMonth)}/check/traces`;
const trace = ({ projectId, traceId }: OfTrace, isMonth?: boolean) => `${traces(projectId, isMonth)}/${traceId}`;
/**
 * For project 7 and inspection 12 with `isMonth` set, this gives
 * `/quality/7/month/check/traces/12/questions`.
 */
const questions = (place: OfTrace, isMonth?: boolean) => `${trace(place, isMonth)}/questions`;
/**
 * The word `project` is fixed text here, not an id. Only the `traceId` in the query ties a request
 * to one inspection.
 */
const catalogue = (isMonth?: boolean) => `/quality/project/${kind(isMonth)}/check/institute/question`;

/**
 * Treats an empty selection like a missing one: `[]` becomes undefined, while `['CLOSED']` is
 * returned as it is.
 */
const some = (list: readonly string[] = []) => (list.length ? list : undefined);

export const getSeasonInspectionList = (
  { projectId, page, size }: { projectId: Id; page: number; size: number },
  isMonth?: boolean,
) => readPage<SeasonInspectionTrace>(traces(projectId, isMonth), { page, size, sort: 'manualCreateDate,desc' });

/** The server also marks the inspection as seen by the user. */
export const getSeasonInspectionDetail = (place: OfTrace, isMonth?: boolean) =>
  readRecord<SeasonInspectionTrace>(trace(place, isMonth));

/**
 * Taking out the filters leaves just the two ids in `place` for the path. Without a selected
 * category the query says `all`, whereas empty states and institutions become undefined.
 */
export const getSeasonInspectionQuestionList = (
  { page, size, states, institutions, questionCategories, ...place }: QuestionFilter,
  isMonth?: boolean,
) =>
  readPage<SeasonInspectionQuestion>(questions(place, isMonth), {
    page,
    size,
    sort: 'updateTime,desc',
    states: some(states),
    institutions: some(institutions),
    questionCategories: some(questionCategories) ?? 'all',
  });

/**
 * Reads with `read` instead of `readRecord`, so that an empty reply can be turned into an error
 * with a message of its own.
 */
export const getSeasonInspectionQuestionDetail = async ({ questionId, ...place }: OfQuestion, isMonth?: boolean) => {
  const question = await read<SeasonInspectionQuestion | null>(`${questions(place, isMonth)}/${questionId}`);
  if (question) return recordOf(question);
  // The message is given twice, as the text of the error and as JSON in its body, so that it can
  // be read from either.
  const message = t('单据不存在或已被删除！');
  throw new RequestError(message, { body: JSON.stringify({ message }) });
};

export const createSeasonQuestion = (
  { props, ...place }: OfTrace & { props: object },
  isMonth?: boolean,
  submitKey?: string,
) => send<{ id: Id }>('POST', questions(place, isMonth), props, submitKey, 'id');

/**
 * Makes the function for one step. The name becomes the end of the path, so `step('reviews')`
 * posts `props` for problem 5 to `.../questions/5/reviews`.
 */
const step =
  (name: string) =>
  ({ questionId, props, ...place }: Step, isMonth?: boolean, submitKey?: string) =>
    send('POST', `${questions(place, isMonth)}/${questionId}/${name}`, props, submitKey);

/**
 * The names are parts of server paths, some plural and some singular. Making them uniform would
 * change the requests.
 */
export const SeasonRetification = step('rectifications');
export const SeasonReview = step('reviews');
export const SeasonConfirm = step('confirms');
export const SeasonExamine = step('examine');
export const SeasonRecheck = step('recheck');

/**
 * The inspection is optional, because the monthly variant below asks for the types without one.
 */
export const getInstituteCodeAndTypes = ({ traceId }: { traceId?: Id }, isMonth?: boolean) =>
  readList<InstituteQuestionType>(`${catalogue(isMonth)}/types`, { traceId });

/**
 * Here `isMonth` selects the path and `traceId` goes into the query, unlike the ids of `OfTrace`,
 * which are parts of the path.
 */
interface OfCatalogue {
  isMonth?: boolean;
  traceId: Id;
}

export const getQuestionCategoryList = ({ isMonth, traceId }: OfCatalogue) =>
  readList<QuestionCategory>(`${catalogue(isMonth)}/categories`, { traceId });

/**
 * Uses the same path as `getInstituteCodeAndTypes`, but narrows the request to one parent and
 * category and also asks for the descendants.
 */
export const getQuestionCategoryTypeList = ({
  isMonth,
  ...values
}: OfCatalogue & { parentCode: string; questionCategory: string }) =>
  readList<InstituteQuestionType>(`${catalogue(isMonth)}/types`, { withDescendant: true, ...values });

/** Submits the problems of one category. From then on they can be handled. */
export const submitQuestionCategory = ({
  questionCategory,
  isMonth,
  ...place
}: OfTrace & { questionCategory: string; isMonth?: boolean }) =>
  send('PUT', `${trace(place, isMonth)}/questionCategory/commit?questionCategory=${questionCategory}`);

/**
 * Commits the inspection as a whole, while `submitQuestionCategory` commits a single category.
 */
export const submitQuestionList = ({ isMonth, ...place }: OfTrace & { isMonth?: boolean }) =>
  send('PUT', `${trace(place, isMonth)}/commit`);

// Web modules also use these names for the monthly inspections.
export const getMonthInspectionList = (values: Parameters<typeof getSeasonInspectionList>[0]) =>
  getSeasonInspectionList(values, true);

/**
 * Cannot simply forward like its neighbours without changing the request: the categories are sent
 * as `questionCategory`, and an empty selection stays undefined instead of becoming `all`.
 */
export const getMonthInspectionQuestionList = ({
  page,
  size,
  states,
  institutions,
  questionCategories,
  ...place
}: QuestionFilter) =>
  readPage<SeasonInspectionQuestion>(questions(place, true), {
    page,
    size,
    sort: 'updateTime,desc',
    states: some(states),
    institutions: some(institutions),
    questionCategory: some(questionCategories),
  });

export const getMonthInspectionQuestionDetail = (place: OfQuestion) => getSeasonInspectionQuestionDetail(place, true);
export const getMonthInstituteCodeAndTypes = () => getInstituteCodeAndTypes({}, true);
/**
 * Like the monthly steps below, this passes no submit key. A caller who has one must use the
 * general function with `isMonth` set.
 */
export const createMonthQuestion = (question: Parameters<typeof createSeasonQuestion>[0]) =>
  createSeasonQuestion(question, true);
export const monthRetification = (one: Step) => SeasonRetification(one, true);
export const monthReview = (one: Step) => SeasonReview(one, true);
export const monthConfirm = (one: Step) => SeasonConfirm(one, true);
