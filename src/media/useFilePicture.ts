import type { Id } from '#/core/ids';
import { getThumbnailUrl } from '#/services/documents';
import { useAddress } from '#/widgets/media/useStoredFile';

/** A file of a document store. */
interface Pictured {
  containerId?: Id;
  fileId?: Id;
  versionIndex?: number;
}

/** The address of a drawing's or model's small picture; empty until there is one. */
export const useFilePicture = ({ containerId = '', fileId = '', versionIndex }: Pictured): string =>
  useAddress(
    !!containerId && !!fileId && [containerId, fileId, versionIndex].join(),
    () => getThumbnailUrl(containerId, fileId, 'LARGE', versionIndex),
    1,
  ) ?? '';
