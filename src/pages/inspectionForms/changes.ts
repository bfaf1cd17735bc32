import { emit } from '#/platform/events';
import { RECORDS_CHANGED } from '#/services/bills/changes';

export const formsChanged = (): void => emit(RECORDS_CHANGED);
