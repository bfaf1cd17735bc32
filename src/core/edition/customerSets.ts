import type { Edition } from './standardEdition';

/** The settings in which a customer's edition differs from the standard one, by edition code. */
export const customerSets: Record<string, Partial<Edition>> = {};
