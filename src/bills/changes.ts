import { emit } from '#/platform/events';
import { refreshListAndNumber } from '#/services/todo';
import type { BillFeature } from './feature';

/** Some bill of an inspection has changed: lists, counts and details that are open load again. */
export const BILLS_CHANGED = 'updateData';

/** Tells the open pages, and the models and drawings on which bills are marked. Those of safety are to-dos as well. */
export const billsChanged = ({ key }: Pick<BillFeature, 'key'>): void => {
  emit(BILLS_CHANGED);
  emit(`${key}_refreshElements`);
  if (key === 'safety') refreshListAndNumber();
};
