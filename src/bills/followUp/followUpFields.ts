/*
 * Builds the form fields for rectifying or reviewing a bill. Both steps have photos and a
 * description, and a review adds the verdict with its deadline. The fields convert their values
 * into parts of a `FollowUpInput` and validate them through `followUpProblems`, so the rules
 * themselves are not repeated here. People who already have the step are listed at the end.
 */
import { createElement } from 'react';
import { CREATE_TYPE_REVIEW, STATUS_CLOSED, STATUS_NOT_ACCEPTED } from '#/core/constants';
import { toDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { Field, Form } from '#/forms/engine';
import { gap } from '#/forms/plainFields';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { viewField } from '#/forms/viewField';
import type { BillInfo } from '#/services/bills';
import { type BillFeature, type FollowUpInput, type FollowUpStep, followUpProblems } from '..';
import { deadlineSettings, mediaFields } from '../create';
import { assigneesOf } from './chooseAssignee';

const MAX_LENGTH = 255;

/** The photos come first, although they are optional, because users on site start with them. */
export const followUpFields = (
  form: Form,
  feature: BillFeature,
  step: FollowUpStep,
  bill: BillInfo,
  watermarkSetting: unknown,
): Field[] => {
  const isReview = step === CREATE_TYPE_REVIEW;
  const { images, description } = isReview ? feature.config().review : feature.config().rectification;
  const { isV2 } = feature.config().form.images;
  const photos = mediaFields({ form, settings: { ...images, isV2 }, watermarkSetting });
  /** The first problem of one part of the input, with all other parts complete. */
  const problemOf = (part: Partial<FollowUpInput>) =>
    followUpProblems(feature, step, { description: '-', photos: [{}], ...part })[0];
  // `valid` trims the text before it is checked, so a description of spaces counts as empty. The
  // other parts are filled with placeholders by `problemOf`, which keeps a missing photo from
  // being reported at this field.
  const text = viewField('TextareaView', {
    dataKey: 'description',
    props: {
      title: description.title || t('现场情况描述'),
      placeholder: description.placeholder || t('现场情况描述...'),
      maxLength: MAX_LENGTH,
      showStar: description.require,
    },
    convert: (typed) => ({ description: typed }),
    valid: (converted) => problemOf({ description: String(converted?.description ?? '').trim() }),
  });
  // Undefined if the feature has no such rule or leaves the deadline to the user. Otherwise its
  // date replaces whatever was picked in the verdict.
  const standard = feature.standardDeadline?.(bill.lurkingPerilItems, bill);
  // A review starts with `needRectification: false`, which converts to `STATUS_CLOSED`. Switching
  // it on gives `STATUS_NOT_ACCEPTED`. The deadline is sent as milliseconds, or as undefined if
  // there is no date, and `isEntity` is added only if the bill already has the standard deadline.
  const verdict = viewField('RectificationDateView', {
    dataKey: 'verdict',
    value: { needRectification: false },
    props: {
      ...deadlineSettings(),
      stepperModel: true,
      standard,
      hideSwitch: false,
      disableFlawLevel: true,
      showStar: true,
      forceUpdate: true,
    },
    convert: ({ needRectification, date }) => ({
      status: needRectification ? STATUS_NOT_ACCEPTED : STATUS_CLOSED,
      lastRectificationDate: toDate(standard?.date ?? date)?.getTime(),
      ...(standard?.isStored && { isEntity: true }),
    }),
    valid: (converted) => problemOf(converted as Partial<FollowUpInput>),
  });
  const assignees = assigneesOf(step, bill).map(({ userNameTo }) => userNameTo);
  // Display only: it has no `convert` or `valid` and thus adds nothing to the input. Two names
  // appear as `A,B`.
  const assigned: Field = {
    dataKey: '',
    render: () =>
      createElement(DetailLinkRow, { title: t('当前被分派人：'), content: assignees.join(), hideArrow: true }),
  };
  // Required photos move behind the text. With optional photos, a review shows photos, gap, text,
  // gap, verdict; with required ones it shows text, photos, gap, verdict.
  return [
    ...(images.require ? [text, ...photos] : [...photos, gap, text]),
    ...(isReview ? [gap, verdict] : []),
    ...(assignees.length ? [assigned] : []),
  ];
};
