import type { FeatureRegistry } from '#/core/registry';

/** The pages for tests run only in browsers, so phone builds do not include them. */
export const trial = { pages: {}, views: {}, reducers: {} } satisfies FeatureRegistry;

export const askedTrialPage = (): string | undefined => undefined;
