import type { FileOption } from '#/preview';
import { AttachmentDownloadView } from './AttachmentDownloadView';
import { DocFileDownloadOpenView } from './DocFileDownloadOpenView';

interface Props {
  file: FileOption;
  /** There is a preview too, but the user wants to open the file in another app. */
  isShown?: boolean;
}

/** Offers to open a file in another app, whatever store it is in. */
export function FileDownloadView({ file, isShown }: Props) {
  const { projectId, containerId, fileId = '', name = '', size = 0, versionIndex, baseUrl, moduleCode } = file;
  // Attachments are the only files without a container.
  if (!containerId) return <AttachmentDownloadView objectId={String(fileId)} {...{ name, isShown }} />;
  const place = { projectId, containerId, fileId, versionIndex, baseUrl, moduleCode };
  return <DocFileDownloadOpenView {...place} {...{ name, size, isShown }} />;
}
