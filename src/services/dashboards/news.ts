import { readList } from '#/transport/ask';

/** Something that the enterprise tells, or a warning about devices that are off line. */
export interface News {
  /** Of a warning the reason. */
  messageType?: string;
  messageContent?: string;
  /** Of a warning the day on which the devices are expected back. */
  dataDate?: number;
  dataItemProps?: { name: string }[];
}

/** The module that shows them names their address. */
export const getNews = (path: string) => readList<News>(path);
