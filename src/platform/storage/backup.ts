import { platformName } from '../client';

/** Excludes folders and their content from iOS backups. On Android the client is never backed up. */
export const keepOutOfBackup = async (find: () => Promise<readonly string[]>): Promise<void> => {
  if (platformName !== 'ios') return;
  const { mkdir } = await import('@dr.pogodin/react-native-fs');
  for (const folder of await find()) await mkdir(folder, { NSURLIsExcludedFromBackupKey: true });
};

/** Phones never delete the client's data by themselves. */
export const persistStorage = async (): Promise<void> => undefined;
