/*
 * Holds the state of a password reset that runs over several steps. Each action is turned into a
 * set of changed fields, which is laid over the old state together with the action's type. Fields
 * that an action doesn't name keep their values, so an error leaves the user on the same step.
 */
import type { UnknownAction } from 'redux';

export const FORGOT_INIT = 'FORGOT_INIT';
export const FORGOT_IMAGE_CODE = 'FORGOT_IMAGE_CODE';
export const FORGOT_USER_CHECK = 'FORGOT_USER_CHECK';
export const FORGOT_PHONE_CODE = 'FORGOT_PHONE_CODE';
export const FORGOT_PHONE_CODE_VERIFY = 'FORGOT_PHONE_CODE_VERIFY';
export const FORGOT_ERROR = 'FORGOT_ERROR';
export const FORGOT_RESET = 'FORGOT_RESET';
export const FORGOT_STEP = 'FORGOT_STEP';

export interface ForgotState {
  /** What went wrong last. */
  status: string;
  isSuccess: boolean;
  /** Step of the reset, from 1. */
  page: number;
  /** The picture with the code to type. */
  url?: string;
  signupKey: string;
  userName?: string;
  verifyCode: string;
  tip?: string;
  /** The last action, by which the page knows what has just ended. */
  type?: string;
  statusCode?: number;
  /** Grows with every answer, so that equal ones are told apart. */
  errorCount: number;
}

interface ForgotAction extends UnknownAction, Partial<Pick<ForgotState, 'url' | 'signupKey' | 'userName'>> {
  verifyCode?: string;
  errorMessage?: string;
  statusCode?: number;
  page?: number;
}

const initialState: ForgotState = {
  status: '',
  isSuccess: true,
  page: 1,
  verifyCode: '',
  signupKey: '',
  errorCount: 0,
};

/**
 * Returns undefined for an action that isn't handled here, which tells the reducer to keep the
 * state.
 */
function changes(state: ForgotState, action: ForgotAction): Partial<ForgotState> | undefined {
  const { userName, verifyCode = '', page = 1, url, signupKey = '', errorMessage = '', statusCode } = action;
  // Two equal errors in a row give 1 and then 2, so the states differ even if the message is the
  // same.
  const errorCount = state.errorCount + 1;
  switch (action.type) {
    case FORGOT_IMAGE_CODE:
      return { url, signupKey, tip: undefined };
    case FORGOT_USER_CHECK:
      return { status: '', isSuccess: true, userName, page: 1, tip: undefined };
    case FORGOT_PHONE_CODE:
      return { status: '', isSuccess: true, page: 2, userName, verifyCode: '', tip: '手机验证码已经发送', errorCount };
    case FORGOT_ERROR:
      return { status: errorMessage, isSuccess: false, tip: undefined, statusCode, errorCount };
    case FORGOT_PHONE_CODE_VERIFY:
      return { status: '', verifyCode, tip: undefined, errorCount };
    case FORGOT_RESET:
      return { status: '', isSuccess: true, tip: '修改成功', errorCount };
    // A step without a page number leads back to page 1, the default above.
    case FORGOT_STEP:
      return { status: '', isSuccess: true, tip: undefined, page };
  }
}

/** The way back to a forgotten password. */
export function forgot(state = initialState, action: ForgotAction): ForgotState {
  // Starting again drops everything, including the user name, the picture and the error count.
  if (action.type === FORGOT_INIT) return { ...initialState, type: FORGOT_INIT };
  const changed = changes(state, action);
  // For a foreign action the same object is returned, so subscribers see no change.
  return changed ? { ...state, ...changed, type: action.type } : state;
}
