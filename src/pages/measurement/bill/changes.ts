import { emit } from '#/platform/events';
import { RECORDS_CHANGED } from '#/services/bills/changes';

/** Notifies the open lists and pages, and the models and drawings in which bills are marked. */
export const measurementsChanged = (): void => {
  emit(RECORDS_CHANGED);
  emit('measurement_refreshElements');
};
