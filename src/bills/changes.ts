import { emit } from '#/platform/events';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { refreshListAndNumber } from '#/services/todo';
import type { BillFeature } from './feature';

/** Updates the open pages, and the models and drawings that show the bills. Safety bills are also to-dos. */
export const billsChanged = ({ key }: Pick<BillFeature, 'key'>): void => {
  emit(RECORDS_CHANGED);
  emit(`${key}_refreshElements`);
  if (key === 'safety') refreshListAndNumber();
};
