import { BASE_CONFIG } from './record';

export const appType = (): string => BASE_CONFIG.APP_TYPE;

/** Only the standard product itself, not a customer's edition that behaves like it. */
export const isStandardOnly = (): boolean => ['standard', 'std'].includes(BASE_CONFIG.APP_TYPE);

/** Enables the newer standard defaults. */
export const isStandardV5 = (): boolean => isStandardOnly() || BASE_CONFIG.DIFF_MODE === 'standard';

/** Enables the older standard defaults. */
export const isStandard = (): boolean => isStandardV5() || BASE_CONFIG.STANDARD_DIFF_MODE === 'standard';
