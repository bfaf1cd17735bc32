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
  /** Of files: bytes, and the number of the present revision. */
  length?: number;
  versionIndex?: number;
  /** Where the bytes lie in the object storage; a demo file gets there when it is first read. */
  objectId?: string;
  sample?: SampleKind;
  /** When it went into the recycle bin. */
  deletedAt?: number;
  /** Nobody changes what lies in here. */
  locked?: boolean;
  /** The demo file whose model or drawing is shown; a copy shows the same. */
  demo?: string;
  /** What models and drawings also tell. */
  details?: Record<string, unknown>;
}
