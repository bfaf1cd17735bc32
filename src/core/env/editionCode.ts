import { BASE_CONFIG } from './record';

/** The edition code of this build. */
export const appType = (): string => BASE_CONFIG.APP_TYPE;

/** The standard product itself, not a customer edition that behaves like it. */
export const isStandardOnly = (): boolean => ['standard', 'std'].includes(BASE_CONFIG.APP_TYPE);

/** Drives the newer standard defaults. */
export const isStandardV5 = (): boolean => isStandardOnly() || BASE_CONFIG.DIFF_MODE === 'standard';

/** Drives the older standard defaults. */
export const isStandard = (): boolean => isStandardV5() || BASE_CONFIG.STANDARD_DIFF_MODE === 'standard';
