import type { FeatureRegistry } from '#/core/registry';
import { composeResetReducer } from '#/core/state';
import { LoginPage } from './LoginPage';
import { loginIn } from './reducers';

export const login = {
  pages: {
    // Not loaded later, since it is what a new user waits for.
    LoginPage,
  },
  views: {},
  reducers: composeResetReducer({ loginIn }, 'LOGIN'),
} satisfies FeatureRegistry;
