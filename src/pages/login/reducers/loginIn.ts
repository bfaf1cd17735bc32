/*
 * Tracks the progress of a login as a text for the user, a success flag and counters. An attempt
 * starts with LOGIN_IN_DOING and ends in one of the done actions or in an error, and
 * LOGIN_IN_RESET follows once the result was handled. The different kinds of success share the
 * flag, so telling them apart takes the action or the text.
 */
import type { UnknownAction } from 'redux';
import { storage } from '#/core/session';

export const LOGIN_IN_DOING = 'LOGIN_IN_DOING';
export const LOGIN_IN_DONE = 'LOGIN_IN_DONE';
/** Logged in, but a tenant or project has to be chosen. */
export const LOGIN_IN_DONE_CHOOSE = 'LOGIN_IN_DONE_CHOOSE';
/** Logged in with the initial password, which must be changed. */
export const LOGIN_IN_DONE_WITH_DEFAULT_PWD = 'LOGIN_IN_DONE_WITH_DEFAULT_PWD';
export const LOGIN_IN_ERROR = 'LOGIN_IN_ERROR';
const LOGIN_IN_INIT = 'LOGIN_IN_INIT';
const LOGIN_IN_RETRY = 'LOGIN_IN_RETRY';
/** The login page has handled the result. */
export const LOGIN_IN_RESET = 'LOGIN_IN_RESET';

export interface LoginState {
  status: string;
  isSuccess: boolean;
  retryTimes: number;
  /** Counts the reported errors. */
  update: number;
  userName: string;
}

interface LoginAction extends UnknownAction {
  userName?: string;
  message?: string;
}

/**
 * This is a function so that the stored user name is read when the reducer first runs without a
 * state, not when the module is loaded.
 */
const initialState = (): LoginState => ({
  status: '点击登录',
  isSuccess: false,
  retryTimes: 3,
  update: 0,
  userName: storage.getLoginUserName(),
});

export function loginIn(state = initialState(), action: LoginAction): LoginState {
  // An action without a user name sets it to an empty string in the cases that store it, so
  // senders must pass the name along.
  const { type, userName = '', message = '登录失败' } = action;
  switch (type) {
    case LOGIN_IN_DOING:
      return { ...state, status: '正在登录', isSuccess: false, userName };
    case LOGIN_IN_DONE:
    case LOGIN_IN_DONE_CHOOSE:
      return { ...state, status: '登录成功', isSuccess: true, userName, retryTimes: 3 };
    case LOGIN_IN_DONE_WITH_DEFAULT_PWD:
      return { ...state, status: '初始登录成功', isSuccess: true, userName, retryTimes: 3 };
    case LOGIN_IN_ERROR:
      // The same message twice still changes the state, because update goes from 0 to 1 and then
      // to 2.
      return { ...state, status: message, isSuccess: false, update: state.update + 1, userName };
    case LOGIN_IN_INIT:
      return { ...state, status: '点击重新登录', isSuccess: false, retryTimes: 3 };
    case LOGIN_IN_RETRY:
      return { ...state, status: '登录失败', isSuccess: false, retryTimes: state.retryTimes - 1 };
    case LOGIN_IN_RESET:
      return { ...state, status: '重置', isSuccess: true };
    default:
      return state;
  }
}
