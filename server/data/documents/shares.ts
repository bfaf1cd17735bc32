/** A file or folder that everyone with the link can see. */
export interface Share {
  token: string;
  containerId: string;
  fileId: string;
  title: string;
  creatorName: string;
  /** Without a password, the link is enough. */
  password?: string;
  /** The link is invalid after this time. */
  expireTime?: number;
  mayDownload: boolean;
  /** Number of wrong passwords so far. */
  refused: number;
}

export const shares = () => new Map<string, Share>();
