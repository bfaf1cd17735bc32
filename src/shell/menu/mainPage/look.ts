import { AppTheme } from '#/core/theme';
import type { MenuEntry } from '../menuTypes';

export type NamedEntry = Pick<MenuEntry, 'path' | 'type'>;

/** The differences between the main pages of the older and the newer themes. */
export interface MainPageLook {
  /** Registered names of the view for an entry. The first one that exists is used. */
  namesOf(entry: NamedEntry): (string | undefined)[];
  ground(): string;
}

export const plainLook: MainPageLook = {
  namesOf: ({ type }) => [type],
  ground: () => '#F8F8F8',
};

export const newerLook: MainPageLook = {
  namesOf: ({ path, type }) => [path, type],
  ground: () => AppTheme.themeConfig.contentBgColor ?? AppTheme.themeConfig.pageBgColor ?? 'rgba(244, 249, 255, 1)',
};
