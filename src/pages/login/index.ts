import type { FeatureRegistry } from '#/core/registry';
import { composeResetReducer } from '#/core/state';
import { LoginPage } from './LoginPage';
import { loginIn } from './reducers';

export const login = {
  pages: {
    // Not loaded on demand, because it is the first page that a new user sees.
    LoginPage,
  },
  views: {},
  reducers: composeResetReducer({ loginIn }, 'LOGIN'),
} satisfies FeatureRegistry;
