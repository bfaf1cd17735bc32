import type { FeatureRegistry } from '#/core/registry';
import { search } from './reducer';

export const searchFeature: FeatureRegistry = { pages: {}, views: {}, reducers: { search } };
