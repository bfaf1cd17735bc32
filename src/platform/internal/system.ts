import { requireNativeModule } from 'expo';

/** What the client's own native module offers, see `modules/system`. */
interface System {
  /** iOS only. */
  clearWebCookies(): Promise<void>;
  /** Android only. */
  openApp(packageName: string, activity: string | null, extra: Record<string, unknown>): Promise<boolean>;
}

export const system = (): System => requireNativeModule<System>('ClientSystem');
