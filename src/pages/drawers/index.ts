import type { FeatureRegistry } from '#/core/registry';
import { lazyParts } from '#/core/registry';

const part = lazyParts(() => import('./parts'));

/** Header buttons that a portal's menu can place on a home page: links to projects, organisations and messages. */
export const drawers = {
  pages: {},
  views: {
    MainLeftDrawerBarItemView: part('MainLeftDrawerBarItemView'),
    MainRightMessageBarItemView: part('MainRightMessageBarItemView'),
    GlobalLeftDrawerBarItemView: part('GlobalLeftDrawerBarItemView'),
    ERPGlobalLeftDrawerBarItemView: part('ERPGlobalLeftDrawerBarItemView'),
    OrgTitleBarItemView: part('OrgTitleBarItemView'),
    RightReturnBarItemView: part('RightReturnBarItemView'),
    SectionHeaderSimpleView: part('SectionHeaderSimpleView'),
  },
  reducers: {},
} satisfies FeatureRegistry;
