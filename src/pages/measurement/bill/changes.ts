import { BILLS_CHANGED } from '#/bills/changes';
import { emit } from '#/platform/events';

export const MEASUREMENTS_CHANGED = BILLS_CHANGED;

/** Tells the open lists and pages, and the models and drawings on which bills are marked. */
export const measurementsChanged = (): void => {
  emit(MEASUREMENTS_CHANGED);
  emit('measurement_refreshElements');
};
