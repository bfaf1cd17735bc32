import { emit } from '#/platform/events';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { refreshListAndNumber } from '#/services/todo';
import type { BillFeature } from './feature';

/** Tells the open pages, and the models and drawings on which bills are marked. Those of safety are to-dos as well. */
export const billsChanged = ({ key }: Pick<BillFeature, 'key'>): void => {
  emit(RECORDS_CHANGED);
  emit(`${key}_refreshElements`);
  if (key === 'safety') refreshListAndNumber();
};
