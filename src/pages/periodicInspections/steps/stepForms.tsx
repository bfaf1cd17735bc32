/*
 * Describes the form for each state in which a problem waits for a step. An entry joins fields and
 * buttons with the service call that takes them, and its page calls the functions when it needs
 * them. The verdict reaches the body in different ways: by a switch in the review, by the pressed
 * button in confirmation and second check, and as a fixed value in the rejection.
 */
import { t } from '#/core/i18n';
import type { Field, Problems, Values } from '#/forms/engine';
import { AttachmentChooserView } from '#/forms/media/AttachmentChooserView';
import type { AttachmentFileEntry } from '#/forms/media/AttachmentsView';
import { gap, needed, switchLine } from '#/forms/plainFields';
import type { StepButton } from '#/records';
import {
  SEASON_INSPECTION_QUESTION_TYPE_CLOSED,
  SEASON_INSPECTION_QUESTION_TYPE_CONFIRM,
  SEASON_INSPECTION_QUESTION_TYPE_RECTION,
  SEASON_INSPECTION_QUESTION_TYPE_REVIEW,
  SEASON_INSPECTION_QUESTION_TYPE_UNRECHECK,
  SeasonConfirm,
  SeasonExamine,
  SeasonRecheck,
  SeasonRetification,
  SeasonReview,
} from '#/services/periodicInspections';
import { deadline, description, photos, video } from '../fields';
import { ownName } from '../people/members';

interface StepForm {
  /**
   * Holds the untranslated text; the page passes it through t.
   */
  title: string;
  fields: (isMonth: boolean) => Field[];
  buttons: () => StepButton[];
  check?: (values: Values) => Problems;
  /** Sent in addition to the fields. */
  body?: () => Values;
  /**
   * The page calls each send in the same way, so every service function used here must fit the
   * signature of SeasonConfirm.
   */
  send: typeof SeasonConfirm;
}

const missing = () => t('请填写现场描述情况！');

const finding = (isMonth: boolean): Field[] => [needed(description(), missing()), photos(isMonth), video()];

const submitting = (): StepButton[] => [
  {
    text: t('提交'),
    tone: 'main',
    question: { title: t('是否确认提交？'), text: t('问题一旦提交将无法修改！'), confirm: t('确定') },
  },
];

/** A rejection needs no description. */
const judging: Pick<StepForm, 'buttons' | 'check'> = {
  // The pressed button sets qualified, so these forms need no switch for it.
  buttons: () => [
    {
      text: t('不合格'),
      tone: 'return',
      sets: { qualified: false },
      question: {
        title: t('不合格'),
        text: t('确认不合格后，该问题将转至相关人员进行整改，请谨慎操作。'),
        confirm: t('确认不合格'),
      },
    },
    {
      text: t('合格'),
      tone: 'main',
      sets: { qualified: true },
      question: { title: t('是否确认合格？'), text: t('一旦确认合格将无法修改！'), confirm: t('合格') },
    },
  ],
  // A pass with an empty description yields the message, and a failure yields undefined, which
  // means no problem.
  check: ({ qualified, description: text }) => ({ description: qualified && !text ? missing() : undefined }),
};

/** For a second check, or for a rejection. */
const MANY_PHOTOS = 12;
const MAX_PAPERS = 1000;

const papers = (): Field => ({
  dataKey: 'docs',
  value: [],
  render: (field, change) => (
    <AttachmentChooserView
      maxLength={MAX_PAPERS}
      files={field.value as AttachmentFileEntry[]}
      onChange={(files) => change(files)}
    />
  ),
  convert: (docs) => ({ docs }),
});

/**
 * The page calls this while sending, so the user is read at that moment. qualified is fixed to
 * false because this form can only reject; a pass is sent by approveActions.
 */
const examiner = (): Values => {
  const { userId, name } = ownName();
  return { qualified: false, examineUserId: userId, examineUserName: name };
};

/** The form for each state of a problem. */
export const stepForms: Record<string, StepForm> = {
  [SEASON_INSPECTION_QUESTION_TYPE_RECTION]: {
    title: '整改',
    fields: finding,
    buttons: submitting,
    send: SeasonRetification,
  },
  [SEASON_INSPECTION_QUESTION_TYPE_REVIEW]: {
    title: '复查',
    // The switch starts at true, so the deadline stays hidden until the user marks the review as
    // failed.
    fields: (isMonth) => [
      ...finding(isMonth),
      gap,
      switchLine('qualified', { title: t('复查合格'), value: true }),
      { ...deadline(), checkVisible: ({ qualified }) => !qualified },
    ],
    buttons: submitting,
    send: SeasonReview,
  },
  [SEASON_INSPECTION_QUESTION_TYPE_CONFIRM]: {
    title: '问题确认',
    // The description isn't wrapped in needed, because judging.check asks for it only on a pass.
    fields: (isMonth) => [description(), photos(isMonth), video()],
    ...judging,
    send: SeasonConfirm,
  },
  [SEASON_INSPECTION_QUESTION_TYPE_CLOSED]: {
    title: '驳回描述',
    // Here the result is always a rejection, so the text is required, unlike in the forms that use
    // judging.
    fields: (isMonth) => [
      needed(description(), t('请填写驳回描述')),
      photos(isMonth, MANY_PHOTOS),
      video(),
      gap,
      papers(),
    ],
    // There is no question on this button, unlike on those of submitting.
    buttons: () => [{ text: t('提交'), tone: 'main' }],
    body: examiner,
    send: SeasonExamine,
  },
  [SEASON_INSPECTION_QUESTION_TYPE_UNRECHECK]: {
    title: '问题复核',
    fields: (isMonth) => [description(), photos(isMonth, MANY_PHOTOS), video()],
    ...judging,
    send: SeasonRecheck,
  },
};
