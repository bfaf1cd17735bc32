import type { FeatureRegistry } from '#/core/registry';

/** Every feature of the client. A later one wins on equal names. */
export const features: FeatureRegistry[] = [];
