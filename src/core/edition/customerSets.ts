import type { Edition } from './standardEdition';

/** By edition code, the answers in which a customer's edition differs from the standard one. */
export const customerSets: Record<string, Partial<Edition>> = {};
