import type { PointRecord } from '#/services/fixedPoints/api';

const idsOf = (files: PointRecord['files']) => (files ?? []).map(({ objectId }) => objectId);

/** Tells a record of a task from others, whoever has made them. */
export const textOf = ({ description, files, videos }: PointRecord) =>
  JSON.stringify([description ?? '', idsOf(files), idsOf(videos)]);

/**
 * Whether a task holds what somebody else has recorded since it was opened; a colleague may be at the same point. What
 * was `sent` from here is the user's own, also while his form stays open.
 */
export const holdsOthersRecord = (
  now: PointRecord,
  [opened, own]: readonly [PointRecord, PointRecord],
  sent: readonly string[] = [],
): boolean => ![textOf(opened), textOf(own), ...sent].includes(textOf(now));
