/** Browsers keep what they hold out of all backups. */
export const keepOutOfBackup = async (_find: () => Promise<readonly string[]>): Promise<void> => undefined;

/** A full browser makes room by deleting what nobody has asked it to keep. */
export const holdStorage = async (): Promise<void> => {
  await navigator.storage?.persist?.();
};
