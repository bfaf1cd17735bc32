/** A file or folder that anybody with the link may see. */
export interface Share {
  token: string;
  containerId: string;
  fileId: string;
  title: string;
  creatorName: string;
  /** Without one the link alone is enough. */
  password?: string;
  /** After this moment the link shows nothing any more. */
  expireTime?: number;
  mayDownload: boolean;
  /** Wrong passwords so far. */
  refused: number;
}

export const shares = () => new Map<string, Share>();
