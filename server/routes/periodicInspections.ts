/*
 * Runs monthly and quarterly inspections, in which a trace groups problems and a problem moves
 * from state to state. Handlers are made per entry of `kinds`, so both sets of routes share the
 * code but see just their own traces. Problems are added while their category is uncommitted, and
 * `commit` then allows the steps to start. `takeStep` runs the entry of `steps` named in the
 * address, normally from UNRECTIFIED through UNREVIEWED and UNCONFIRMED to CLOSED. A monthly
 * problem that is rejected after closing continues as a new, linked problem.
 */
import { whoAsks } from '../bills/service';
import type { Context } from '../context';
import { firms } from '../data/firms';
import {
  type Category,
  type Problem,
  type Procedure,
  problems,
  questionCategories,
  questionTypes,
  type Trace,
  traces,
} from '../data/periodicInspections';
import { find, need, save, toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { get, type Handler, post, put } from '../router';

/** Monthly and quarterly inspections have the same routes except for one word, and separate rights. */
const kinds = [
  { word: 'month', isMonth: true, target: 'Tellan_Monthly_Inspection_Question' },
  { word: 'quarter', isMonth: false, target: 'Tellan_Quarterly_Inspection_Question' },
];
type Kind = (typeof kinds)[number];

/**
 * Member ids are text, while records such as `unreadBy` hold numbers, and `includes` does not
 * convert between them.
 */
const me = (context: Context) => Number(context.member.id);
const same = (a: unknown, b: unknown) => String(a) === String(b);

const tracesOf = (context: Context, { isMonth }: Kind) =>
  context.ofProject(traces).filter((one) => one.isMonth === isMonth);
/**
 * The search covers just traces of this kind, so the id of a quarterly trace is not found under a
 * monthly address.
 */
const needTrace = (context: Context, kind: Kind) => need(tracesOf(context, kind), context.param('traceId'));

/**
 * `unreadBy` is held back and reduced to 0 or 1 for the asking user. A trace without categories
 * gets none of the three category states.
 */
const toTraceEntry = ({ categories, unreadBy, ...trace }: Trace, userId: number) => ({
  ...trace,
  ...(categories && {
    qualityQuestionState: categories.QUALITY,
    safetyQuestionState: categories.SAFETY,
    otherQuestionState: categories.OTHER,
  }),
  traceBadgeInfo: { totalUnreadCount: unreadBy.includes(userId) ? 1 : 0 },
});

const listTraces = (kind: Kind) => (context: Context) => {
  // `tracesOf` returns a fresh array from `filter`, so sorting in place does not reorder the
  // stored traces.
  const newestFirst = tracesOf(context, kind).sort((a, b) => b.manualCreateDate - a.manualCreateDate);
  return toPage(
    context,
    newestFirst.map((one) => toTraceEntry(one, me(context))),
  );
};

const openTrace = (kind: Kind) => (context: Context) => {
  const trace = needTrace(context, kind);
  // Opening a trace marks it as read. This happens before the entry is built, so the answer
  // already shows an unread count of 0.
  trace.unreadBy = trace.unreadBy.filter((id) => id !== me(context));
  return toTraceEntry(trace, me(context));
};

/**
 * A category's own state takes precedence over the state of the trace. With SAFETY still
 * UNCOMMITTED in `categories`, a safety problem gets UNCOMMITTED. Without `categories`, or for an
 * unknown category, the state of the trace applies.
 */
const stateIn = ({ categories, state }: Trace, category: string) => categories?.[category as Category] ?? state;

const toEntry = (problem: Problem, trace: Trace) => ({
  ...problem,
  questionCategoryState: problem.questionCategory ? stateIn(trace, problem.questionCategory) : undefined,
});

const listProblems = (kind: Kind) => (context: Context) => {
  const trace = needTrace(context, kind);
  // A missing parameter or `all` switches the filter off. `states=CLOSED,REJECT` lets problems in
  // either state pass.
  const among = (name: string, value: string) => {
    const wanted = context.query(name);
    return !wanted || wanted === 'all' || wanted.split(',').includes(value);
  };
  const shown = context
    .ofProject(problems)
    .filter((one) => one.traceId === trace.id)
    .filter(
      (one) =>
        among('states', one.state) &&
        among('institutions', one.instituteCode) &&
        among('questionCategories', one.questionCategory),
    )
    .sort((a, b) => b.updateTime - a.updateTime);
  return toPage(
    context,
    shown.map((one) => toEntry(one, trace)),
  );
};

function needProblem(context: Context, kind: Kind) {
  const trace = needTrace(context, kind);
  // The problem is searched within the trace of the address, so a question id from another trace
  // is not found.
  const ofTrace = context.ofProject(problems).filter((one) => one.traceId === trace.id);
  return { trace, problem: need(ofTrace, context.param('questionId')) };
}

const problemDetail = (kind: Kind) => (context: Context) => {
  const { trace, problem } = needProblem(context, kind);
  return toEntry(problem, trace);
};

/** Parses days such as "2026-01-05". */
const dayOf = (text: unknown) => new Date(`${text}T00:00`).getTime() || Date.now();

const create = (kind: Kind) => (context: Context) => {
  context.mustHold(kind.target, 'ModifyAll');
  const trace = needTrace(context, kind);
  const form = context.body<Problem & { rectificationDate: unknown }>(
    'instituteCode',
    'leafQuestionType',
    'description',
  );
  // When a trace has categories, its state is kept per category, so the next check needs to know
  // which one is meant.
  if (trace.categories && !form.questionCategory) throw new Refusal(400, '请选择问题类型!');
  if (stateIn(trace, form.questionCategory) !== 'UNCOMMITTED') throw new Refusal(403, '该检查已提交，不能新增问题');
  const id = context.newId();
  const { name, firm = '' } = whoAsks(context);
  // The fields after `...form` overwrite values sent under the same names, so a form cannot choose
  // its own id, state or creator. A missing or unreadable day becomes the current time through
  // `dayOf`.
  save(context.state.of(problems), {
    ...form,
    id,
    projectId: trace.projectId,
    traceId: trace.id,
    state: 'UNRECTIFIED',
    rectificationDate: dayOf(form.rectificationDate),
    examineUserId: null,
    procedureType: '',
    creatorName: name,
    userDeptName: firm,
    createTime: Date.now(),
    updateTime: Date.now(),
    parentId: null,
    childId: null,
    questionProcedures: [],
  });
  return { id };
};

/**
 * `rectifications` does not look at `qualified`. In the other steps a missing value has the same
 * effect on the problem as false.
 */
interface StepBody extends Pick<Procedure, 'description' | 'files' | 'videos' | 'docs'> {
  qualified?: boolean;
  rectificationDate?: string;
}

interface Step {
  billType: Procedure['billType'];
  /**
   * The step is accepted just in this state.
   */
  from: Problem['state'];
  /** Throws if it is not the member's turn. */
  check: (context: Context, problem: Problem, kind: Kind) => void;
  /**
   * Changes the problem in place. `takeStep` calls it after the checks have passed and adds the
   * history entry afterwards.
   */
  take: (problem: Problem, body: StepBody, context: Context) => void;
}

/**
 * Ids are compared as text. A problem without a named person matches nobody, so the step is then
 * refused.
 */
const onlyBy = (context: Context, userId: unknown) => {
  if (!same(userId, me(context))) throw new Refusal(403, '您不是当前处理人');
};

/**
 * The rejected problem stays unchanged. A new one goes through the steps again, and back to the member who has rejected
 * it.
 */
function followUp(problem: Problem, context: Context) {
  const id = context.newId();
  // `parentId` makes `confirms` lead to UNRECHECK instead of CLOSED, and `examineUserId` then
  // admits just the rejecting member to `recheck`. The new empty list keeps the history apart from
  // that of the rejected problem.
  save(context.state.of(problems), {
    ...problem,
    id,
    state: 'UNRECTIFIED',
    parentId: problem.id,
    examineUserId: me(context),
    procedureType: '',
    createTime: Date.now(),
    updateTime: Date.now(),
    questionProcedures: [],
  });
  return id;
}

/**
 * The keys are the last part of the addresses, so renaming one changes a route.
 */
const steps: Record<string, Step> = {
  rectifications: {
    billType: 'Rectification',
    from: 'UNRECTIFIED',
    check: (context, { responsibleCompanyId }, { target }) => {
      context.mustHold(`${target}_Rectification`, 'ModifyAll');
      const own = context
        .ofProject(firms)
        .filter((firm) => firm.coperationRoles.some(({ userId }) => userId === me(context)));
      // With a responsible company set, the right alone is not enough: the member must also be
      // listed in that company. Without one, the right suffices.
      if (responsibleCompanyId && !find(own, responsibleCompanyId)) throw new Refusal(403, '您不是责任单位人员');
    },
    take: (problem) => {
      problem.state = 'UNREVIEWED';
    },
  },
  reviews: {
    billType: 'Review',
    from: 'UNREVIEWED',
    check: (context, _problem, { target }) => context.mustHold(`${target}_Review`, 'ModifyAll'),
    take: (problem, { qualified, rectificationDate }) => {
      problem.state = qualified ? 'UNCONFIRMED' : 'UNRECTIFIED';
      // A rejected review also replaces the deadline. Without a readable day the new deadline is
      // the current time.
      if (!qualified) problem.rectificationDate = dayOf(rectificationDate);
    },
  },
  confirms: {
    billType: 'Confirm',
    from: 'UNCONFIRMED',
    check: (context, { confirmUserId }) => onlyBy(context, confirmUserId),
    take: (problem, { qualified }, context) => {
      // A rejection sends the problem back to the start, and a follow-up problem that passes goes
      // on to `recheck`. Other problems close, and a monthly one gets the mark `NORMALUNEXAMINED`,
      // without which `examine` refuses it.
      if (!qualified) problem.state = 'UNRECTIFIED';
      else if (problem.parentId) problem.state = 'UNRECHECK';
      else {
        problem.state = 'CLOSED';
        problem.procedureType = find(context.state.of(traces), problem.traceId)?.isMonth ? 'NORMALUNEXAMINED' : '';
      }
    },
  },
  examine: {
    billType: 'Examine',
    from: 'CLOSED',
    check: (context, { procedureType }, { target }) => {
      context.mustHold(`${target}_Overrule`, 'ModifyAll');
      if (procedureType !== 'NORMALUNEXAMINED') throw new Refusal(409, '该问题已抽检，请刷新后重试');
    },
    take: (problem, { qualified }, context) => {
      // The mark is cleared for both results, so a problem can be examined just once after
      // closing.
      problem.procedureType = '';
      if (qualified) return;
      // No step starts from REJECT, so the work goes on in the follow-up problem, which `childId`
      // points to.
      problem.state = 'REJECT';
      problem.childId = followUp(problem, context);
    },
  },
  recheck: {
    billType: 'Recheck',
    from: 'UNRECHECK',
    check: (context, { examineUserId }) => onlyBy(context, examineUserId),
    take: (problem, { qualified }) => {
      // A failed recheck sends this same follow-up problem round again without creating another. A
      // passed one closes without the mark, so it is not examined again.
      problem.state = qualified ? 'CLOSED' : 'UNRECTIFIED';
    },
  },
};

const takeStep = (kind: Kind, step: Step) => (context: Context) => {
  const { trace, problem } = needProblem(context, kind);
  // The right, the state and the commitment are checked, and the body is read, before `take`
  // changes anything, so a refused step leaves the problem as it was.
  step.check(context, problem, kind);
  if (problem.state !== step.from) throw new Refusal(409, '问题已处理，请刷新后查看最新状态');
  if (stateIn(trace, problem.questionCategory) === 'UNCOMMITTED') throw new Refusal(403, '该检查尚未提交');
  const body = context.body<StepBody>();
  const { name, firm = '' } = whoAsks(context);
  const { description = '', files = [], videos = [], docs = [], qualified = null, rectificationDate } = body;
  step.take(problem, body, context);
  // The history entry records a new deadline just for an explicit rejection that names a day. A
  // missing `qualified` is recorded as null.
  problem.questionProcedures.push({
    id: context.newId(),
    billType: step.billType,
    ...{ description, files, videos, docs, qualified },
    createTime: Date.now(),
    creatorName: name,
    userDeptName: firm,
    rectificationDate: qualified === false && rectificationDate ? dayOf(rectificationDate) : null,
  });
  // Lists are sorted by this time, so the problem moves to the front.
  problem.updateTime = Date.now();
  return {};
};

/** Submits the problems of an inspection, so that work on them can start. */
const commit = (kind: Kind) => (context: Context) => {
  context.mustHold(kind.target, 'ModifyAll');
  const trace = needTrace(context, kind);
  const { categories } = trace;
  const named = context.query('questionCategory');
  // Without a named category the whole inspection is submitted.
  const committed = questionCategories.map(({ code }) => code as Category).filter((code) => !named || code === named);
  if (categories) for (const code of committed) categories[code] = 'COMMITTED';
  // The trace itself is committed once no category is left open. Submitting QUALITY while SAFETY
  // is UNCOMMITTED changes just the category. A trace without categories is committed at once.
  if (!categories || !Object.values(categories).includes('UNCOMMITTED')) trace.state = 'COMMITTED';
  return {};
};

/**
 * Lists a type's descendants depth first, with a parent ahead of its children and the starting
 * type left out. The recursion ends only if no type is its own ancestor.
 */
const below = (code: string): typeof questionTypes =>
  questionTypes.filter((one) => one.parentCode === code).flatMap((one) => [one, ...below(one.code)]);

const types: Handler = (context) => {
  const root = context.query('parentCode');
  return root ? below(root) : questionTypes;
};

/**
 * Both commit addresses use the same handler, because the category comes from the query and not
 * from the address.
 */
export const routes = kinds.flatMap((kind) => {
  const root = `/quality/:projectId/${kind.word}/check/traces`;
  const catalogue = `/quality/project/${kind.word}/check/institute/question`;
  return [
    get(root, listTraces(kind)),
    get(`${root}/:traceId`, openTrace(kind)),
    put(`${root}/:traceId/commit`, commit(kind)),
    put(`${root}/:traceId/questionCategory/commit`, commit(kind)),
    get(`${root}/:traceId/questions`, listProblems(kind)),
    post(`${root}/:traceId/questions`, create(kind)),
    get(`${root}/:traceId/questions/:questionId`, problemDetail(kind)),
    ...Object.entries(steps).map(([name, step]) =>
      post(`${root}/:traceId/questions/:questionId/${name}`, takeStep(kind, step)),
    ),
    get(`${catalogue}/types`, types),
    get(`${catalogue}/categories`, () => questionCategories),
  ];
});
