import type { Id } from '#/core/ids';
import type { DocFile } from '#/services/documents';

export interface SharedFile {
  containerId: Id;
  fileId: Id;
  projectId?: Id | null;
  moduleCode?: string;
  fileData: DocFile;
}

/** Opens the ways to share a file. Lists and previews offer it once it is there. */
export const shareSlot: { open?: (file: SharedFile) => void } = {};
