import type { ForgotState } from './forgot';
import type { LoginState } from './loginIn';

export * from './forgot';
export * from './loginIn';

declare module '#/core/state/types' {
  interface AppState {
    loginIn: LoginState;
    forgot: ForgotState;
  }
}
