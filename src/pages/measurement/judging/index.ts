import { checkItems } from './checkItems';
import { TYPES } from './judgeTypes';

export * from './areas';
export * from './judgeTypes';
export * from './ranges';

/** @public */
export const MeasurementJudge = { TYPES, checkItems };
