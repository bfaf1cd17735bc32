import { BILLS_CHANGED } from '#/bills/changes';
import { emit } from '#/platform/events';

/** Some form or record of one has changed, or what waited for it was sent. */
export const FORMS_CHANGED = BILLS_CHANGED;

export const formsChanged = (): void => emit(FORMS_CHANGED);
