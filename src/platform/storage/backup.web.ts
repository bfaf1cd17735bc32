/** Browser data is not part of any backup. */
export const keepOutOfBackup = async (_find: () => Promise<readonly string[]>): Promise<void> => undefined;

/** When its storage is full, a browser deletes data of sites that have not asked it to keep them. */
export const persistStorage = async (): Promise<void> => {
  await navigator.storage?.persist?.();
};
