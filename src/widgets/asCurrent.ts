import { platformName } from '#/platform/client';

/** Says of a button that what it names is chosen or shown now: browsers know no selected buttons, phones no current ones. */
export const asCurrent = (isCurrent?: boolean) =>
  platformName === 'web' ? { 'aria-current': isCurrent } : { 'aria-selected': isCurrent };
