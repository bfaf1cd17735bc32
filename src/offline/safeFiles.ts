import { t } from '#/core/i18n';
import { copyFile, exists } from '#/platform/storage/files';

/**
 * Functions that replace files. Whenever the client ends, the target has either its old or its new content. The
 * platform layer ensures this for single files, but not for folders.
 */
export { writeFile as replaceFile } from '#/platform/storage/files';

/** Copies a file over the target. */
export async function copyInto(source: string, target: string): Promise<void> {
  if (!(await exists(source))) throw new Error(t('文件未能正确下载\n{{source}}', { source }));
  await copyFile(source, target);
}
