import { emit } from '#/platform/events';

/** Some form or record of one has changed. */
export const FORMS_CHANGED = 'inspectionFormsChanged';

export const formsChanged = (): void => emit(FORMS_CHANGED);
