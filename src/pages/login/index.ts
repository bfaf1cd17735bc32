import type { FeatureRegistry } from '#/core/registry';
import { LoginPage } from './LoginPage';

export const login = {
  pages: {
    // Not loaded on demand, because it is the first page that a new user sees.
    LoginPage,
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
