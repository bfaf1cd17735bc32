import type { PointRecord } from '#/services/fixedPoints/api';

const idsOf = (files: PointRecord['files']) => (files ?? []).map(({ objectId }) => objectId);

/** A text that identifies the content of a record. */
export const textOf = ({ description, files, videos }: PointRecord) =>
  JSON.stringify([description ?? '', idsOf(files), idsOf(videos)]);

/**
 * Whether the record of a task was changed by someone else since it was opened, for example by a colleague at the same
 * point. Records in `sent` are the user's own, even while the form stays open.
 */
export const hasRecordOfOthers = (
  now: PointRecord,
  [opened, own]: readonly [PointRecord, PointRecord],
  sent: readonly string[] = [],
): boolean => ![textOf(opened), textOf(own), ...sent].includes(textOf(now));
