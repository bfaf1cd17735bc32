/*
 * Builds the fields with which a bill is rectified or reviewed. The step picks which part of the
 * feature's settings gives titles and rules, and whether a verdict is asked for at the end.
 */
import { CREATE_TYPE_REVIEW } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Field } from '../forms/engine';
import { viewField } from '../forms/viewField';
import type { BillFeature, FollowUpStep } from '../inspection';
import { deadlineSettings, mediaFields } from '../inspectionCreate';

const MAX_LENGTH = 255;

/** Optional photos come first, since they are what a user on site begins with. */
export const followUpFields = (feature: BillFeature, step: FollowUpStep, watermarkSetting: unknown): Field[] => {
  const isReview = step === CREATE_TYPE_REVIEW;
  const { images, description } = isReview ? feature.config().review : feature.config().rectification;
  // Read from the bill's own form, not from the step's settings, so both steps treat uploads
  // alike.
  const isV2 = feature.config().form.images.isV2;
  // What is missing is told together with the rest when the step is sent.
  const photos = mediaFields({ settings: { ...images, isV2, require: false }, watermarkSetting });
  const text = viewField('TextareaView', {
    dataKey: 'description',
    props: {
      title: description.title || t('现场情况描述'),
      placeholder: description.placeholder || t('现场情况描述...'),
      maxLength: MAX_LENGTH,
      showStar: description.require,
    },
    convert: (typed) => ({ description: typed }),
  });
  const verdict = viewField('RectificationDateView', {
    dataKey: 'verdict',
    value: { needRectification: false },
    props: { ...deadlineSettings(), hideSwitch: false, disableFlawLevel: true, showStar: true, forceUpdate: true },
    // A switch turned on with a date becomes sendsBack true and that date as deadline.
    convert: ({ needRectification, date }) => ({ sendsBack: needRectification, deadline: date }),
  });
  const gap: Field = { dataKey: '', type: 'View', props: { style: { height: 10 } } };
  // A review with optional photos gives photos, gap, text, gap, verdict; with required ones, text,
  // photos, gap, verdict.
  return [...(images.require ? [text, ...photos] : [...photos, gap, text]), ...(isReview ? [gap, verdict] : [])];
};
