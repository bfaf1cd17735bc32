export type PermissionKind = 'camera' | 'microphone' | 'location' | 'storage' | 'notifications' | 'bluetooth';

/** Browsers and iOS ask by themselves when the function is first used, and that function tells a refusal. */
export const request = async (_kind: PermissionKind, _reason: { title: string; message: string }): Promise<boolean> =>
  true;

/** Asks for several at once, as after the login. True when none was refused. */
export const requestAll = async (_kinds: readonly PermissionKind[]): Promise<boolean> => true;
