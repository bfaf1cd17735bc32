/*
 * Describes each way to report on a plan node as a record of functions, which one common page
 * runs. When the form opens, `isDue` tells whether the node still waits for the report, and
 * `fields` builds the form, filled from an earlier report if there is one. On sending, `reported`
 * and `rows` prepare what an approval shows, and `toBody` builds the request from the converted
 * values. The keys produced by `fields` must therefore match those read by `check`, `rows` and
 * `toBody`.
 */
import { toDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { Field, Problems, Values } from '#/forms/engine';
import { dayLine } from '#/forms/plainFields';
import { sortFiles } from '#/media/files/sortFiles';
import type { BillFileRecord } from '#/services/bills';
import type { PlanNode } from '#/services/plans';
import { expectedFinish, expectedStart, feedbackFiles, feedbackOf } from '../node/feedback';
import { approvedReports, HIDDEN, isShowInterimButton, latestStart, READY, REJECTED, verdictKind } from '../node/rules';
import { deliverables, percent, photos, reasons, text } from './fields';
import type { FlowParams, FlowStage, FormRow } from './flow';

/**
 * The parameters of the route. Besides the two options below, `traceItem` turns a form into a
 * correction, and `moduleCode` changes which fields the finish forms contain.
 */
export interface NodeStepParams extends FlowParams {
  title?: string;
  /** For the reply to an interim warning. */
  isOnTime?: boolean;
  /** For a verdict. */
  operateType?: string;
}

/** A way to report on a node. */
interface NodeStep {
  title: string;
  /** Names the approval, if the report can need one. */
  stage?: FlowStage;
  /** The approval has the name of the chosen flow, regardless of the settings. */
  namedByFlow?: boolean;
  /** Confirmations of a date are sent to an address of their own. */
  confirms?: boolean;
  /** Whether the node still waits for this report. */
  isDue: (node: PlanNode, params: NodeStepParams) => boolean;
  /**
   * Called with the freshly loaded node, so initial values and date limits follow its present
   * state.
   */
  fields: (node: PlanNode, params: NodeStepParams) => Field[];
  /** Checks that go beyond single fields. */
  check?: (values: Values) => Problems;
  /** The request body, without the people, the node and the approval. */
  toBody: (values: Values, node: PlanNode, params: NodeStepParams) => Values & { operateType: string };
  /** The node as its approval shows it. */
  reported?: (node: PlanNode, values: Values) => PlanNode;
  /** Additional rows for the approval. */
  rows?: (values: Values) => FormRow[];
  /**
   * Translated by the page, like `title`, so both are plain Chinese here.
   */
  submitText: string;
}

const sentAs = 'yyyy-MM-dd';

/** The stored files of an earlier report, which its correction keeps. Files of unknown types count as documents. */
const earlierFiles = ({ traceItem }: NodeStepParams) => {
  // Without an earlier report, this relies on `sortFiles` accepting undefined. Videos join the
  // documents, because the photo field takes pictures.
  const { photos: images, videos, papers } = sortFiles(traceItem?.attachmentLists);
  return { images, attachments: [...videos, ...papers] };
};

/**
 * Photos come first, then the other files. Either key may be absent, since not every form has both
 * fields, and then counts as an empty list.
 */
export const filesOf = ({ images, attachments }: Values) =>
  [images, attachments].flatMap((files) => (files as BillFileRecord[] | undefined) ?? []);

/** A rejected report can be corrected as long as the node accepts reports of its type. */
const isOpen =
  (stage: FlowStage): NodeStep['isDue'] =>
  (node, { traceItem }) => {
    const { stateOf, flowState } = approvedReports[stage];
    const state = stateOf(node);
    // A state of READY is enough for any report. Otherwise three things must hold together: the
    // user corrects an earlier report, the node does not hide this type, and its approval was
    // rejected. A rejected report opened without `traceItem` is thus not due.
    return state === READY || (!!traceItem && state !== HIDDEN && node[flowState] === REJECTED);
  };

/**
 * Builds the steps for both dates, since they differ just in names, limits and the source of the
 * initial day.
 */
const confirmation = (kind: 'Start' | 'Finish'): NodeStep => {
  const isStart = kind === 'Start';
  const date = isStart ? 'actualStartDate' : 'actualEndDate';
  return {
    title: isStart ? '确认开始' : '确认完成',
    stage: `node${kind}`,
    confirms: true,
    isDue: isOpen(`node${kind}`),
    fields: (node, params) => {
      const { traceItem, moduleCode } = params;
      // The latest day allowed and also the proposal if there is no earlier report. For a start
      // this can lie before today: if the node was finished on 2024-05-09, the start is not
      // proposed for a later day.
      const maxDate = isStart ? latestStart(node) : new Date();
      const earlier = isStart ? traceItem?.actualStartDate : undefined;
      const { images, attachments } = earlierFiles(params);
      // The proposal is the first date found in the earlier report, under either spelling of the
      // key, and otherwise `maxDate`. A finish cannot be set before the actual start, while a
      // start has no lower limit. The field for deliverables appears with a module code, or if the
      // earlier report has such files, which would otherwise be lost.
      return [
        dayLine('day', {
          title: isStart ? t('开始时间') : t('完成时间'),
          value: toDate(earlier || traceItem?.predictFinishDate || traceItem?.precditFinishDate) ?? maxDate,
          required: true,
          sentAs,
          configDateScope: { minDate: isStart ? undefined : toDate(node.actualStartDate), maxDate },
        }),
        photos(images),
        ...(moduleCode || attachments.length ? [deliverables(attachments)] : []),
      ];
    },
    // The day is sent twice: as the actual date and under a second key whose spelling differs
    // between start and finish. The form reads both spellings when it opens a correction, so
    // neither may be renamed alone.
    toBody: ({ day }) => ({
      operateType: isStart ? '确认开始' : '确认完成',
      [date]: day,
      [isStart ? 'predictFinishDate' : 'precditFinishDate']: day,
    }),
    // The form gives the day as text, but a node holds its dates in milliseconds, so the text is
    // parsed before it goes into the copy. The loaded node is left unchanged.
    reported: (node, { day }) => ({ ...node, [date]: toDate(String(day))?.getTime() }),
    submitText: '提交',
  };
};

const expectedDay = (dataKey: string, title: string, missing: string, value?: string | Date): Field => ({
  ...dayLine(dataKey, { title: t(title), value: toDate(value), required: true, sentAs }),
  // Must stand after the spread, because it replaces the check of `dayLine` to give each date its
  // own message.
  valid: (converted) => (converted?.[dataKey] ? undefined : t(missing)),
});

/** The initial value for a delayed date: the planned one, but not a day in the past. */
const delayedFrom = (planned?: number) => new Date(Math.max(planned ?? 0, Date.now()));

/** A value of the earlier report that this form does not show. It is sent again unchanged. */
const hiddenField = (dataKey: string, value: unknown): Field => ({
  dataKey,
  value,
  // Keeps the field off the screen while its value stays part of the form.
  checkVisible: () => false,
  convert: (held) => ({ [dataKey]: held }),
});

/**
 * The reasons go out as codes joined by commas, so ['A1', 'B2'] becomes 'A1,B2'. An undefined list
 * gives an empty text.
 */
const reasonRows = ({ delayReason, notCompleteReason }: Values): FormRow[] => [
  { name: 'delayReason', label: '延期原因', value: ((delayReason as string[]) ?? []).join(',') },
  { name: 'notCompleteReason', label: '延期说明', value: notCompleteReason ?? '' },
];

/**
 * Either the general operation or the one for the finish can mark a return, so both are compared
 * with both states.
 */
const wasReturned = ({ operationType, endOperationType }: PlanNode) =>
  [operationType, endOperationType].some((operation) => operation === '填报' || operation === '到期退回');

/** The contents of an application that was returned. A confirmed one says nothing about a further delay. */
const returnedFeedback = (node: PlanNode, { traceItem }: NodeStepParams) =>
  feedbackOf(traceItem ? traceItem.uncompletedFeedback : wasReturned(node) ? node.uncompletedFeedback : undefined);

const delayStart: NodeStep = {
  title: '申请延期开始',
  stage: 'delayStart',
  isDue: isOpen('delayStart'),
  // The initial dates come from the earlier application, if there is one. A correction without a
  // date starts empty, so that the user has to choose one. A new application proposes the planned
  // day, or today if that has passed.
  fields: ({ plannedStartDate, plannedEndDate }, { traceItem }) => {
    const earlier = feedbackOf(traceItem?.uncompletedFeedback);
    const delayed = (planned?: number) => (traceItem ? undefined : delayedFrom(planned));
    return [
      reasons(earlier?.delayReason),
      text('notCompleteReason', { title: '请阐述原因', value: earlier?.notCompleteReason }),
      expectedDay(
        'predictStartDate',
        '预计开始时间',
        '预计开始时间，不能为空',
        expectedStart(earlier) || delayed(plannedStartDate),
      ),
      expectedDay(
        'predictFinishDate',
        '预计完成时间',
        '预计完成时间，不能为空',
        expectedFinish(earlier) || delayed(plannedEndDate),
      ),
      text('rectification', { title: '整改措施', placeholder: '整改措施描述', value: earlier?.rectification }),
    ];
  },
  // Both values are texts in the form yyyy-MM-dd, which sort like the days they name: '2024-05-09'
  // is less than '2024-05-10'. Equal days are allowed. The message appears at the finish date.
  check: ({ predictStartDate: start, predictFinishDate: finish }) => ({
    predictFinishDate: String(finish) < String(start) ? t('预计完成时间不能早于预计开始时间') : undefined,
  }),
  toBody: (values, _node, { traceItem }) => {
    const { delayReason, notCompleteReason, rectification, predictStartDate, predictFinishDate } = values;
    // Each date is sent under two spellings of its key, and `toBody` places the set both inside
    // `feedbackMsg` and beside it.
    const dates = {
      predictFinishDate,
      precditFinishDate: predictFinishDate,
      predictStartDate,
      precditStartDate: predictStartDate,
    };
    // This form has no field for the description, so that of the earlier application is carried
    // over. Without one, an empty text is sent.
    const { description = '' } = feedbackOf(traceItem?.uncompletedFeedback) ?? {};
    const feedbackMsg = { delayReason, notCompleteReason, rectification, description, ...dates };
    return { operateType: '申请延期开始', feedbackMsg, ...dates };
  },
  // The finish is taken from `predictFinishDate`, the key of the field, although the row bears the
  // other spelling.
  rows: (values) => [
    ...reasonRows(values),
    { name: 'rectification', label: '解决措施', value: values.rectification ?? '' },
    { name: 'predictStartDate', label: '预计开始', value: values.predictStartDate ?? '' },
    { name: 'precditFinishDate', label: '预计完成', value: values.predictFinishDate ?? '' },
  ],
  submitText: '完成',
};

/**
 * Serves two pages. `UndoneReasonPage` spreads this step and adds `namedByFlow`, so a change here
 * affects both.
 */
const delayFinish: NodeStep = {
  title: '申请延期完成',
  stage: 'delayFinish',
  isDue: isOpen('delayFinish'),
  // The module code selects between two forms. With it, the user describes the progress, gives a
  // percentage and can add files, while reasons and measures are optional. Without it, reasons,
  // explanation and measures are mandatory, a text on the tasks to coordinate is added, and the
  // progress data of an earlier application is kept in hidden fields.
  fields: (node, params) => {
    const { moduleCode } = params;
    // If an application was returned, the form starts with its contents.
    const earlier = returnedFeedback(node, params);
    // Returns the message just for the form without a module code. An undefined message makes a
    // field optional.
    const needed = (missing: string) => (moduleCode ? undefined : missing);
    return [
      ...(moduleCode
        ? [
            text('description', {
              title: '进度描述',
              placeholder: '进度描述（必填项)',
              value: earlier?.description,
              missing: '请填写进度描述，不能为空',
            }),
            percent(earlier?.percent),
          ]
        : []),
      reasons(earlier?.delayReason, needed('请选择未完成原因')),
      text('notCompleteReason', {
        title: moduleCode ? '请阐述原因' : '请阐述原因（必填项)',
        value: earlier?.notCompleteReason,
        missing: needed('请阐述原因，不能为空'),
      }),
      expectedDay(
        'predictFinishDate',
        '预计完成时间',
        '预计完成时间，不能为空',
        expectedFinish(earlier) || (params.traceItem ? undefined : delayedFrom(node.plannedEndDate)),
      ),
      text('rectification', {
        title: '整改措施',
        placeholder: moduleCode ? '整改措施描述' : '整改措施描述（必填项)',
        value: earlier?.rectification,
        missing: needed('整改措施描述，不能为空'),
      }),
      ...(moduleCode
        ? [deliverables(feedbackFiles(earlier))]
        : [
            hiddenField('attachments', feedbackFiles(earlier) ?? []),
            hiddenField('description', earlier?.description),
            hiddenField('percent', earlier?.percent),
            text('taskDescription', {
              title: '需协调任务',
              placeholder: '需协调任务描述（必填项)',
              value: earlier?.taskDescription,
              missing: '需协调任务描述，不能为空',
            }),
          ]),
    ];
  },
  toBody: (values, _node, { moduleCode }) => {
    // The defaults cover values that are undefined, such as the hidden percentage of an
    // application without an earlier one. The server then gets 0, an empty text and an empty list.
    const { predictFinishDate, attachments = [], description = '', percent: done = 0 } = values;
    const { delayReason, notCompleteReason, rectification, taskDescription } = values;
    // `taskDescription` is left out with a module code, because that form has no such field. The
    // files stand here as well as in the `attachmentProps` that the page adds.
    const feedbackMsg = {
      delayReason,
      notCompleteReason,
      rectification,
      ...(!moduleCode && { taskDescription }),
      predictFinishDate,
      precditFinishDate: predictFinishDate,
      attachments,
      description,
      percent: done,
    };
    // The type sent is '申请延期', which is shorter than the title of the page. Unlike for a delayed
    // start, just one spelling of the date stands beside `feedbackMsg`.
    return { operateType: '申请延期', feedbackMsg, precditFinishDate: predictFinishDate };
  },
  // A missing percentage appears as "0%", in line with the default in `toBody`.
  rows: (values) => [
    { name: 'description', label: '进度描述', value: values.description ?? '' },
    { name: 'percent', label: '进度完成百分比', value: `${values.percent ?? 0}%` },
    ...reasonRows(values),
    { name: 'rectification', label: '整改措施', value: values.rectification ?? '' },
    { name: 'precditFinishDate', label: '预计完成', value: values.predictFinishDate ?? '' },
  ],
  submitText: '完成',
};

/**
 * Has no `stage`, so it needs no approval, and the page loads the history of the node to tell one
 * warning from the next.
 */
const answer: NodeStep = {
  title: '预计延期完成',
  isDue: isShowInterimButton,
  // If the user has promised to finish on time, the planned day is shown but cannot be changed.
  // Otherwise it is the starting point for another day. A node without a planned finish starts
  // with today.
  fields: ({ plannedEndDate }, { isOnTime }) => [
    dayLine('day', {
      title: isOnTime ? t('预计完成时间') : t('预计延期时间'),
      value: toDate(plannedEndDate) ?? new Date(),
      required: true,
      sentAs,
      disabled: isOnTime,
    }),
    text('operateMsg', { title: '需协调任务', missing: '需协调任务描述，不能为空' }),
  ],
  // `isOnTime` must be the same as when the fields were built, since it alone decides which type
  // the answer gets.
  toBody: ({ day, operateMsg }, _node, { isOnTime }) => ({
    operateType: isOnTime ? '预计按期完成' : '预计延期完成',
    operateMsg,
    precditFinishDate: day,
  }),
  submitText: '确定',
};

const verdict: NodeStep = {
  title: '确认',
  // The type of the verdict in the route must begin with the kind that the node now waits for. If
  // the node waits for none, the fallback '-' makes the comparison fail, as does an empty type.
  isDue: (node, { operateType = '' }) => operateType.startsWith(verdictKind(node) ?? '-'),
  fields: () => [
    text('remark', {
      title: '审批意见',
      placeholder: '请输入审批意见（必填项)',
      missing: '评审意见，不能为空',
      maxLength: 255,
    }),
  ],
  // The verdict itself is the `operateType` of the route, so the form asks just for a remark. The
  // actual start is taken from the loaded node and sent back unchanged.
  toBody: ({ remark }, { actualStartDate }, { operateType = '' }) => ({ operateType, remark, actualStartDate }),
  submitText: '确定',
};

/** The pages for reports and verdicts on a node, by name. */
export const nodeSteps = {
  NodeStartPage: confirmation('Start'),
  NodeFinishPage: confirmation('Finish'),
  NodeDelayStartPage: delayStart,
  NodeDelayFinishPage: delayFinish,
  UndoneReasonPage: { ...delayFinish, namedByFlow: true },
  WarnHandlePage: answer,
  WarnApprovalPage: verdict,
};
