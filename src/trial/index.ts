import type { FeatureRegistry } from '#/core/registry';

/** What tests open runs in browsers only, so no phone carries it. */
export const trial = { pages: {}, views: {}, reducers: {} } satisfies FeatureRegistry;

export const askedTrialPage = (): string | undefined => undefined;
