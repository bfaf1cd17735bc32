/** Browsers keep what they hold out of all backups. */
export const keepOutOfBackup = async (_folder: string): Promise<void> => undefined;
