/*
 * Exports the login reducer and adds its state to AppState.
 */
import type { LoginState } from './loginIn';

export * from './loginIn';

declare module '#/core/state/types' {
  interface AppState {
    loginIn: LoginState;
  }
}
