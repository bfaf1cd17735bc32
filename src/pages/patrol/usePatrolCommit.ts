import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { AppDispatch } from '#/core/state';
import { commitData } from '#/pages/common/lists/moduleData';
import { serverMessage } from '#/services/request';
import { tellFailure } from '#/services/tellFailure';

interface CommitOptions {
  /** Stands before the reason of a failure. */
  failure?: string;
  /** Without a number there is no new record, whatever else the answer says. */
  makesRecord?: boolean;
}

/**
 * Sends a form of a patrol, so that all lists hear of it. Returns whether it was taken; else the user has been told why.
 */
export function usePatrolCommit({ failure = '', makesRecord = false }: CommitOptions = {}) {
  const dispatch = useDispatch<AppDispatch>();
  return async (path: string, body: Parameters<typeof commitData>[2], idempotencyKey: string): Promise<boolean> => {
    let isTaken = false;
    const hear = (answer: unknown, ok: boolean, error?: unknown) => {
      isTaken = ok && (!makesRecord || Object(answer).id !== undefined);
      if (isTaken) return;
      logError('patrol', error);
      const reason = serverMessage(error, (error as Error | undefined)?.message || t('操作失败！'));
      // An answer that gives no reason says no more than what stands before it.
      tellFailure(reason === t('提交失败') ? reason : `${failure}${reason}`);
    };
    await dispatch(commitData(path, {}, body, hear, { idempotencyKey }));
    return isTaken;
  };
}
