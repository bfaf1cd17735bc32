import { t } from '#/core/i18n';
import { copyFile, exists, moveFile } from '#/platform/storage/files';

/**
 * Ways to put a file in the place of another. The target holds its old content or the new, whenever the client ends;
 * the platform layer sees to that for single files, not for folders.
 */
export { writeFile as replaceFile } from '#/platform/storage/files';

const withSource =
  (put: (source: string, target: string) => Promise<void>) =>
  async (source: string, target: string): Promise<void> => {
    if (!(await exists(source))) throw new Error(t('文件未能正确下载\n{{source}}', { source }));
    await put(source, target);
  };

/** Copies a file over the target. */
export const copyInto = withSource(copyFile);

/** Moves a file over the target. */
export const moveOver = withSource(moveFile);
