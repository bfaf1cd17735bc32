export type PermissionKind = 'camera' | 'microphone' | 'location' | 'storage' | 'photos' | 'album' | 'bluetooth';

export interface Question {
  /** What Android tells those who have refused before. */
  title?: string;
  message?: string;
  /** How the function's package asks on iPhones. Without it, the function does so when it is first used. */
  ask?: () => Promise<{ granted: boolean }>;
}

/** Asks the user, unless he has answered. Browsers ask when the function is first used, and that function tells a refusal. */
export const request = async (_kind: PermissionKind, { ask }: Question = {}): Promise<boolean> =>
  !ask || (await ask()).granted;

/** Asks for several at once, as after the login. True when none was refused. */
export const requestAll = async (_kinds: readonly PermissionKind[]): Promise<boolean> => true;

/** Only Android needs an order. */
export const askInTurn = <Answer>(ask: () => Promise<Answer>): Promise<Answer> => ask();
