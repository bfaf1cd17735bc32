import { t } from '#/core/i18n';
import { copyFile, exists } from '#/platform/storage/files';

/**
 * Ways to put a file in the place of another. The target holds its old content or the new, whenever the client ends;
 * the platform layer sees to that for single files, not for folders.
 */
export { writeFile as replaceFile } from '#/platform/storage/files';

/** Copies a file over the target. */
export async function copyInto(source: string, target: string): Promise<void> {
  if (!(await exists(source))) throw new Error(t('文件未能正确下载\n{{source}}', { source }));
  await copyFile(source, target);
}
