export type PermissionKind = 'camera' | 'microphone' | 'location' | 'storage' | 'photos' | 'album' | 'bluetooth';

export interface Question {
  /** Explanation that Android shows to users who refused before. */
  title?: string;
  message?: string;
  /** The package's own request function, for iPhones. Without it, iOS asks when the feature is first used. */
  ask?: () => Promise<{ granted: boolean }>;
}

/** Asks the user, unless already answered. Browsers ask when the feature is first used, which then fails if refused. */
export const request = async (_kind: PermissionKind, { ask }: Question = {}): Promise<boolean> =>
  !ask || (await ask()).granted;

/** Asks for several permissions at once, as after the login. Returns true if none was refused. */
export const requestAll = async (_kinds: readonly PermissionKind[]): Promise<boolean> => true;

/** Only Android has to ask one question at a time. */
export const askInTurn = <Answer>(ask: () => Promise<Answer>): Promise<Answer> => ask();
