import type { RegisteredView } from '#/core/registry';
import { storage } from '#/core/session';
import { features } from '../features';

const merged = (part: 'pages' | 'views'): Record<string, RegisteredView> =>
  Object.assign({}, ...features.map((feature) => feature[part]));

/** All pages of the client, by the name with which others open them. */
export const RouteTable = merged('pages');

storage.screens = RouteTable;
storage.views = merged('views');
storage.pagesBeside = (name) => Object.keys(features.find(({ pages }) => Object.hasOwn(pages, name))?.pages ?? {});
