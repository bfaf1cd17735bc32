/*
 * Registers the message pages, which load on demand. MessageDataListPage is a second name for
 * MessageCenterPage, and only the detail page has an import of its own.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const pages = lazyParts(() => import('./MessagePages'));

/** Messages from the server and from colleagues. */
export const messages = {
  pages: {
    MessageCenterPage: pages('MessageCenterPage'),
    MessageDataListPage: pages('MessageCenterPage'),
    NotificationMessageListPage: pages('NotificationMessageListPage'),
    MarkupMessageListPage: pages('MarkupMessageListPage'),
    MessageDetailPage: lazyPage(() => import('./MessageDetailPage')),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
