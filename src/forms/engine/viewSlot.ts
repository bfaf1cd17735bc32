import type { AnyComponent } from '#/core/registry';

/** Field views whose code is already loaded. Pages with a form load them in advance, so the form is drawn at once. */
export const fieldViewSlot: { views: Record<string, AnyComponent> } = { views: {} };
