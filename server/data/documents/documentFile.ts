import type { SampleKind } from './samples';

/** A file or folder of the document store. */
export interface DocumentFile {
  fileId: string;
  parentId: string;
  name: string;
  folder: boolean;
  creatorId: string;
  creatorName: string;
  createTime: number;
  /** Only for files: size in bytes and number of the current revision. */
  length?: number;
  versionIndex?: number;
  /** Id of the content in the object storage. A demo file is stored there when it is first read. */
  objectId?: string;
  sample?: SampleKind;
  /** When the file was moved to the recycle bin. */
  deletedAt?: number;
  /** The content of this folder is read-only. */
  locked?: boolean;
  /** The demo file whose model or drawing is shown. Copies keep it. */
  demo?: string;
  /** Additional members of models and drawings. */
  details?: Record<string, unknown>;
}
