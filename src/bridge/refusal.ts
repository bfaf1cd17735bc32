import { t } from '#/core/i18n';

/** Ends an action with an error. The page receives the message, and `result` where its function expects a result. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly result?: unknown,
  ) {
    super(message);
  }
}

/** Ends an action without an answer, because the page gets it from another call. */
export class Unanswered extends Error {}

export const refuse = (message: string): never => {
  throw new Refusal(message);
};

export const refuseUnfinished = (): never => refuse(t('功能开发中'));
