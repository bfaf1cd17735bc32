/*
 * Answers questions about the network, measures how fast a host responds, and reacts to network
 * changes. `registNetWorkListener` leads a change, after a delay, to `showOverlay`, which offers
 * the return to online mode, withdraws that offer or reloads the home pages. Whether the offer may
 * appear is a flag in storage that `setShow` sets.
 */
import { BASE_URL } from '#/core/env';
import { isWebClient } from '#/platform/client';
import { fetchState, onChange, ping } from '#/platform/network';
import { NetworkRestoredBanner, NoSignalBanner } from './banners';
import { isClientOffline } from './connection';
import { isConnected } from './connectivity';
import { refreshHome } from './OfflineStateUtil';

export interface PingResult {
  /** "fast", "normal" or "slow". On failure, the error message. */
  info: string;
  time?: number;
  bOk: boolean;
}

let unsubscribe: (() => void) | undefined;

/**
 * Throws if the address has no http or https scheme. `ping` calls it inside its `try`, so there
 * the error becomes a failed result.
 */
const hostOf = (address: string): string => {
  const scheme = /.*https?:\/\//.exec(address)?.[0];
  if (!scheme) throw new Error(`no host in ${address}`);
  return address.slice(scheme.length).split(':')[0] ?? '';
};

/**
 * The limits belong to the slower class: 59 is fast, 60 and 299 are normal, 300 is slow.
 */
const speed = (time: number) => (time < 60 ? 'fast' : time < 300 ? 'normal' : 'slow');

export const NetWorkUtil = {
  // A web client counts as connected without asking the device. An unknown reachability becomes
  // false.
  async isNetWorkConnected(callback?: (connected: boolean) => void, reachable = false): Promise<boolean> {
    const state = isWebClient() ? { isConnected: true, isInternetReachable: true } : await fetchState();
    const answer = Boolean(reachable ? state.isInternetReachable : state.isConnected);
    callback?.(answer);
    return answer;
  },

  isNetWorkConnectedAsync: (): Promise<boolean> => NetWorkUtil.isNetWorkConnected(),

  isConnected,

  async isWeakLine(callback: (weak: boolean) => void): Promise<void> {
    callback(!(await NetWorkUtil.isNetWorkConnected()));
  },

  async isWifi(callback: (wifi: boolean) => void): Promise<void> {
    const { type } = await fetchState();
    callback(type.toLowerCase() === 'wifi');
  },

  /** Called when the root stack is created. A second call replaces the first. */
  registNetWorkListener(_navigation?: unknown): void {
    NetWorkUtil.setShow();
    unsubscribe?.();
    // `showOverlay` fetches the state itself after the 1.5 seconds, so a short dropout is judged
    // by how it ended.
    unsubscribe = onChange(() => setTimeout(() => NetWorkUtil.showOverlay(), 1500));
  },

  async showOverlay(_navigation?: unknown, refresh = true): Promise<void> {
    if (isWebClient()) return;
    const state = await fetchState();
    if (!state.isConnected) NetworkRestoredBanner.takeBack();
    else if (isClientOffline()) NetworkRestoredBanner.show();
    else if (refresh) refreshHome();
  },

  setShow(): void {
    NetworkRestoredBanner.setShow();
    NoSignalBanner.setShow();
  },

  async ping(host?: string): Promise<PingResult> {
    try {
      const time = await ping(host || hostOf(BASE_URL), { timeout: 1000 });
      return { info: speed(time), time, bOk: true };
    } catch (error) {
      const info = error instanceof Error ? error.message : String(error);
      console.log('ping', info);
      return { info, bOk: false };
    }
  },
};
