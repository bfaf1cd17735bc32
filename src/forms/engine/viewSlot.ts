import type { AnyComponent } from '#/core/registry';

/** The registered fields whose code is there already. Pages with a form bring it along, so that they draw at once. */
export const fieldViewSlot: { views: Record<string, AnyComponent> } = { views: {} };
