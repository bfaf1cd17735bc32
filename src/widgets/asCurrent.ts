import { platformName } from '#/platform/client';

/**
 * Marks a button as the current choice for screen readers. Browsers do not support `aria-selected` on buttons, phones
 * do not support `aria-current`.
 */
export const asCurrent = (isCurrent?: boolean) =>
  platformName === 'web' ? { 'aria-current': isCurrent } : { 'aria-selected': isCurrent };
