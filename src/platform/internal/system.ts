import { requireNativeModule } from 'expo';

/** What the client's own native module offers, see `modules/system`. */
interface System {
  /** iOS only. */
  clearWebCookies(): Promise<void>;
  /** In a meeting voices come from the loudspeaker, unless the user wears headphones. */
  setInMeeting(isInMeeting: boolean): Promise<void>;
  /** Android only: the degrees by which what the screen shows is turned against the axes of the sensors. */
  screenAngle(): number;
  /** The same for as long as the system gives the client the link again that has once opened it. */
  taskId(): number;
  /** Android only. */
  openApp(packageName: string, activity: string | null, extra: Record<string, unknown>): Promise<boolean>;
}

export const system = (): System => requireNativeModule<System>('ClientSystem');
