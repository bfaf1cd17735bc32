import { readList } from '#/transport/ask';

/** An announcement of the enterprise, or a warning about offline devices. */
export interface News {
  /** For a warning, the reason. */
  messageType?: string;
  messageContent?: string;
  /** For a warning, the day on which the devices are expected back. */
  dataDate?: number;
  dataItemProps?: { name: string }[];
}

/** The module that shows the news provides the path. */
export const getNews = (path: string) => readList<News>(path);
