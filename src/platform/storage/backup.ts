import { platformName } from '../client';

/** Keeps folders, with all that they hold, out of the backups that the system makes. Android makes none of the client. */
export const keepOutOfBackup = async (find: () => Promise<readonly string[]>): Promise<void> => {
  if (platformName !== 'ios') return;
  const { mkdir } = await import('@dr.pogodin/react-native-fs');
  for (const folder of await find()) await mkdir(folder, { NSURLIsExcludedFromBackupKey: true });
};

/** Phones delete nothing of the client by themselves. */
export const holdStorage = async (): Promise<void> => undefined;
