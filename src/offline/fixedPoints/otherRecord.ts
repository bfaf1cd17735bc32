import type { PointRecord } from '#/services/fixedPoints/api';

const idsOf = (files: PointRecord['files']) => (files ?? []).map(({ objectId }) => objectId);

const textOf = ({ description, files, videos }: PointRecord) =>
  JSON.stringify([description ?? '', idsOf(files), idsOf(videos)]);

/** Whether a task holds what somebody else has recorded since it was opened; a colleague may be at the same point. */
export const holdsOthersRecord = (now: PointRecord, opened: PointRecord, own: PointRecord): boolean =>
  ![opened, own].some((record) => textOf(record) === textOf(now));
