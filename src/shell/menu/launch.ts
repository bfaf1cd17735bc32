import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { showFailure } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';

export interface Launch {
  /** The module whose rights the opened page needs. */
  moduleCode?: string;
  /** Opens even if the rights cannot be loaded. */
  ignoreAuth?: boolean;
  /** The organisation whose rights are loaded. By default, the user's current one. */
  organisation?: Id;
  /** Shown beside the spinner. */
  text?: string;
  /** For how many seconds other taps are ignored at most. */
  maxSeconds?: number;
  /** The message if the rights cannot be loaded, or a function that shows one. */
  failure?: string | ((error: unknown) => void);
}

let running: { until: number } | undefined;

/**
 * Loads the rights of a module, then calls `open`. Only one launch runs at a time: returns false if the tap was ignored
 * because of another one.
 */
export const openAfterRights = (launch: Launch, open: () => void): boolean => {
  const { moduleCode, ignoreAuth, organisation = storage.loadProject(), text, maxSeconds = 30, failure } = launch;
  const now = Date.now();
  if (running && now < running.until) return false;
  const mine = { until: now + maxSeconds * 1000 };
  running = mine;
  const end = (then?: () => void) => {
    // The user has stopped waiting for this launch and has tapped again.
    if (running !== mine) return;
    running = undefined;
    Toast.hide();
    then?.();
  };
  Toast.loading(text, maxSeconds);
  AuthorityUtil.getModuleAuthTargets(organisation, moduleCode, '0', ignoreAuth).then(
    () => end(open),
    (error: unknown) => {
      logError('openAfterRights', error);
      end(() => (typeof failure === 'function' ? failure(error) : failure && showFailure(failure)));
    },
  );
  return true;
};
