/*
 * Leaving the active state counts at once and starts the native timer. Each tick runs follow again
 * with the last known state: at rest it counts and starts the timer anew, in the active state it
 * stops the timer.
 */
import { useEffect } from 'react';
import { EditionConfig } from '#/core/edition';
import { BASE_URL } from '#/core/env';
import { storage } from '#/core/session';
import { isWebClient, platformName } from '#/platform/client';
import { type AppStateName, onAppState } from '#/platform/shell';
import { AppBadgeManager } from './AppBadgeManager';

const INTERVAL = 60_000;

const startTimer = () => {
  // Without a login token the other platforms also end up passing the interval alone.
  if (platformName === 'android') AppBadgeManager.startTimer(INTERVAL);
  else AppBadgeManager.startTimer(INTERVAL, storage.getLoginToken(), storage.loadLastTenant(), BASE_URL);
};

/** Shows nothing: it keeps the count of unread notifications on the client's icon while the client rests. */
export function AppBadgeTimerView(): null {
  useEffect(() => {
    if (!EditionConfig.hasBadgeNumber() || isWebClient()) return;
    // A plain variable, since the timer's listener must read the latest state.
    let state: AppStateName = 'active';
    const follow = (next: AppStateName) => {
      if (next === 'active') AppBadgeManager.stopTimer();
      else {
        void AppBadgeManager.updateBadgeNumber();
        startTimer();
      }
      state = next;
    };
    void AppBadgeManager.updateBadgeNumber();
    const ends = [onAppState(follow), AppBadgeManager.addListener(() => follow(state))];
    return () => {
      for (const end of ends) end();
    };
  }, []);
  return null;
}
