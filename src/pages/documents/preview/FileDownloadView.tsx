import type { FileOption } from '#/preview';
import { AttachmentDownloadView } from './AttachmentDownloadView';
import { DocFileDownloadOpenView } from './DocFileDownloadOpenView';

interface Props {
  file: FileOption;
  /** Something here can show it, too: the user wants it for another app. */
  isShown?: boolean;
}

/** Offers a file to other apps, wherever it is kept. */
export function FileDownloadView({ file, isShown }: Props) {
  const { containerId, fileId = '', name = '', size = 0, versionIndex, baseUrl, moduleCode } = file;
  // Only attachments have no container.
  if (!containerId) return <AttachmentDownloadView objectId={String(fileId)} {...{ name, isShown }} />;
  const place = { containerId, fileId, versionIndex, baseUrl, moduleCode };
  return <DocFileDownloadOpenView {...place} {...{ name, size, isShown }} />;
}
