import type { FeatureRegistry } from '#/core/registry';

/** What tests open runs in browsers only, so no phone carries it. */
export const trial: FeatureRegistry = { pages: {}, views: {}, reducers: {} };

export const askedTrialPage = (): string | undefined => undefined;
