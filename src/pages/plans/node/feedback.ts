import { withoutNulls } from '#/core/withoutNulls';
import type { DelayFeedback } from '#/services/plans';

/** The feedback about a delay, which can be an object or JSON text. Undefined if it cannot be read. */
export function feedbackOf(feedback?: DelayFeedback | string | null): DelayFeedback | undefined {
  if (typeof feedback !== 'string') return feedback ?? undefined;
  try {
    // Requests remove the nulls of a reply, but not those within its texts.
    const read = withoutNulls(JSON.parse(feedback));
    return typeof read === 'object' && read ? read : undefined;
  } catch {
    return undefined;
  }
}

export const expectedFinish = (feedback?: DelayFeedback) => feedback?.predictFinishDate || feedback?.precditFinishDate;
export const expectedStart = (feedback?: DelayFeedback) => feedback?.predictStartDate || feedback?.precditStartDate;
/** Older applications store their files under another name. */
export const feedbackFiles = (feedback?: DelayFeedback) => feedback?.attachments ?? feedback?.attachment;
