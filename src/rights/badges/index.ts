/*
 * Gathers the badge views and loaders in one registry record, and re-exports the event and the
 * reader for the cached counts.
 */
import type { FeatureRegistry } from '#/core/registry';
import * as loaders from './badgeLoaders';
import { CachedBadgeView, ModuleBadgeView } from './badgeViews';
import { MessageCountBadgeView, MessageDotBadgeView } from './messageBadges';

export { BADGES_CHANGED, type BadgeMap, readBadges } from './cachedBadges';

/**
 * The loaders come last in `views`, so one that shares a name with a view replaces it.
 */
export const BadgeViewsRegistry = {
  pages: {},
  views: {
    CachedBadgeView,
    ModuleBadgeView,
    MessageDotBadgeView,
    MessageCountBadgeView,
    /** The headers of the home pages use these names. */
    NumberMessageBadgeView: MessageCountBadgeView,
    OrgCricleMessageBadgeBarItem: MessageDotBadgeView,
    ...loaders,
  },
  reducers: {},
} satisfies FeatureRegistry;
