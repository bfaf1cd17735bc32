import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { tellFailure } from '#/transport/tellFailure';
import { Toast } from '#/widgets/overlay/Toast';

export interface Launch {
  /** The module whose rights the opened page will read. */
  moduleCode?: string;
  /** Opens even if the rights cannot be loaded. */
  ignoreAuth?: boolean;
  /** Whose rights are loaded; the organisation in which the user stands if there is none. */
  organisation?: Id;
  /** Stands beside the spinner. */
  text?: string;
  /** For how many seconds other taps wait at most. */
  patience?: number;
  /** What the user is told when the rights cannot be loaded, or who tells him. */
  failure?: string | ((error: unknown) => void);
}

let running: { until: number } | undefined;

/**
 * Loads a module's rights, then opens what reads them. One launch at a time: false when the tap was dropped because
 * another one is still under way.
 */
export const openAfterRights = (launch: Launch, open: () => void): boolean => {
  const { moduleCode, ignoreAuth, organisation = storage.loadProject(), text, patience = 30, failure } = launch;
  const now = Date.now();
  if (running && now < running.until) return false;
  const mine = { until: now + patience * 1000 };
  running = mine;
  const end = (then?: () => void) => {
    // The user has given this one up and tapped again.
    if (running !== mine) return;
    running = undefined;
    Toast.hide();
    then?.();
  };
  Toast.loading(text, patience);
  AuthorityUtil.getModuleAuthTargets(organisation, moduleCode, '0', ignoreAuth).then(
    () => end(open),
    (error: unknown) => {
      logError('openAfterRights', error);
      end(() => (typeof failure === 'function' ? failure(error) : failure && tellFailure(failure)));
    },
  );
  return true;
};
