/**
 * Contributes no routes; the empty list keeps the usual export.
 */
export const routes = [];
