import type { DelayFeedback } from '#/services/plans';

/** What was reported about a delay, which comes as a record or as its text; nothing where it can't be read. */
export function feedbackOf(feedback?: DelayFeedback | string | null): DelayFeedback | undefined {
  if (typeof feedback !== 'string') return feedback ?? undefined;
  try {
    const read: unknown = JSON.parse(feedback);
    return typeof read === 'object' && read ? read : undefined;
  } catch {
    return undefined;
  }
}

export const expectedFinish = (feedback?: DelayFeedback) => feedback?.predictFinishDate || feedback?.precditFinishDate;
export const expectedStart = (feedback?: DelayFeedback) => feedback?.predictStartDate || feedback?.precditStartDate;
/** Of older applications under another name. */
export const feedbackFiles = (feedback?: DelayFeedback) => feedback?.attachments ?? feedback?.attachment;
