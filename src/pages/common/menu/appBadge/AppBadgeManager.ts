import { logError } from '#/core/log';
import { messageSummary } from '#/services/messages';

/** What a phone's own code does for the count on the client's icon. */
export interface NativeAppBadge {
  updateBadgeNumber(count: string): void;
  /** Milliseconds, then login token, tenant and server where the system lets the client itself sleep. */
  startTimer(interval: string, token?: string, tenantId?: string, baseUrl?: string): void;
  stopTimer(): void;
  onBadgeTimer(listener: (body: unknown) => void): () => void;
}

/** Filled at start on phones that can show a count. */
export const appBadgeSlots: { native?: NativeAppBadge } = {};

const native = (): NativeAppBadge | undefined => {
  if (!appBadgeSlots.native) console.log('AppBadgeManager not found');
  return appBadgeSlots.native;
};

export const AppBadgeManager = {
  /** The unread notifications; −1 when they cannot be counted. */
  async loadBadgeNumber(): Promise<number> {
    try {
      return (await messageSummary()).NOTIFICATION ?? 0;
    } catch (error) {
      logError('loadBadgeNumber', error);
      return -1;
    }
  },
  async updateBadgeNumber(): Promise<void> {
    const module = native();
    if (!module) return;
    const count = await AppBadgeManager.loadBadgeNumber();
    if (count >= 0) module.updateBadgeNumber(String(count));
  },
  startTimer(interval: number, token?: string, tenantId = '', baseUrl = ''): void {
    if (token) native()?.startTimer(String(interval), token, tenantId, baseUrl);
    else native()?.startTimer(String(interval));
  },
  stopTimer: (): void => native()?.stopTimer(),
  /** The result ends it. */
  addListener: (listener: (body: unknown) => void = () => void AppBadgeManager.updateBadgeNumber()) =>
    appBadgeSlots.native?.onBadgeTimer(listener) ?? (() => undefined),
};
