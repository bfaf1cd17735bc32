import { requireNativeModule } from 'expo';

/** Functions of the client's own native module, see `modules/system`. */
interface System {
  /** iOS only. */
  clearWebCookies(): Promise<void>;
  /** During a meeting, sound comes from the loudspeaker unless the user wears headphones. */
  setInMeeting(isInMeeting: boolean): Promise<void>;
  /** Android only: the angle in degrees between the screen's content and the axes of the sensors. */
  screenAngle(): number;
  /** Id of the running app, on Android of its task. While it stays the same, a restart gets the first link again. */
  taskId(): number;
  /** Android only. */
  openApp(packageName: string, activity: string | null, extra: Record<string, unknown>): Promise<boolean>;
}

export const system = (): System => requireNativeModule<System>('ClientSystem');
