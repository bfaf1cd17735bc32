import { platformName } from '../client';

/** Keeps a folder, with all that it holds, out of the backups that the system makes. Android makes none of the client. */
export const keepOutOfBackup = async (folder: string): Promise<void> => {
  if (platformName !== 'ios') return;
  const { mkdir } = await import('@dr.pogodin/react-native-fs');
  await mkdir(folder, { NSURLIsExcludedFromBackupKey: true });
};

/** Phones delete nothing of the client by themselves. */
export const holdStorage = async (): Promise<void> => undefined;
