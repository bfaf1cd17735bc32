import { useEffect } from 'react';
import { EditionConfig } from '#/core/edition';
import { logError } from '#/core/log';
import { isWebClient } from '#/platform/client';
import { type AppStateName, onAppState } from '#/platform/shell';
import { messageSummary } from '#/services/messages';
import { pushSlots } from '#/services/push';

/** If the request fails, the icon stays as it is. */
const updateBadgeNumber = async (): Promise<void> => {
  try {
    const { NOTIFICATION = 0 } = await messageSummary();
    await pushSlots.native?.setIconCount(NOTIFICATION);
  } catch (error) {
    logError('updateBadgeNumber', error);
  }
};

/**
 * Renders nothing. When the user leaves the client, it shows the number of unread notifications on the client's icon.
 */
export function AppBadgeTimerView(): null {
  useEffect(() => {
    if (!EditionConfig.hasBadgeNumber() || isWebClient()) return;
    let before: AppStateName = 'active';
    void updateBadgeNumber();
    return onAppState((state) => {
      // Some systems report leaving in two steps.
      if (before === 'active' && state !== 'active') void updateBadgeNumber();
      before = state;
    });
  }, []);
  return null;
}
