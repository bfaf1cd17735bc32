import type { Id } from '#/core/ids';
import { getThumbnailUrl } from '#/services/documents';
import { useAddress } from '#/widgets/media/useStoredFile';

/** A file in a document store. */
interface Pictured {
  containerId?: Id;
  fileId?: Id;
  versionIndex?: number;
}

/** The address of the thumbnail of a drawing or model, or an empty string until it is known. */
export const useFilePicture = ({ containerId = '', fileId = '', versionIndex }: Pictured): string =>
  useAddress(
    !!containerId && !!fileId && [containerId, fileId, versionIndex].join(),
    () => getThumbnailUrl(containerId, fileId, 'LARGE', versionIndex),
    1,
  ) ?? '';
