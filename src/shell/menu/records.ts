import type { Id } from '#/core/ids';
import type { MenuItem } from '#/core/records';
import type { Navigator } from '#/core/session';
import type { BarNavigation } from '#/widgets/header/BarItems';

/** A menu entry; what the stored menu lacks is missing here too. */
export type MenuEntry = Partial<MenuItem>;

/** An entry whose children are entries too, as the sections of a home page get it. */
export type MenuGroup = Omit<MenuEntry, 'children'> & { children: MenuEntry[] };

/** What the pages and views of a menu use of the navigator of the page on which they stand. */
export type MenuNavigation = Navigator & BarNavigation;

/** Every view that a menu can place by its name gets these. */
export interface MenuViewProps {
  navigation: MenuNavigation;
  menuId?: Id;
  menuItem?: MenuEntry | null;
  moduleCode?: string;
}

/** A button, text or badge in the header of a home page. */
export interface BarViewProps extends MenuViewProps {
  /** The entry's own `options`; on the left side only. */
  options?: object | null;
}

/** A band above the sections. */
export interface HeaderViewProps extends MenuViewProps {
  /** Minus the height of the page's header, under which the band reaches up. */
  marginTop: number;
  /** The width of the window. */
  width: number;
  /** Loads the rights and menus anew. */
  callback?: () => void;
}

export interface SectionViewProps extends Omit<MenuViewProps, 'menuItem'> {
  menuItem?: MenuGroup;
  /** Holds the page still, for example while the user drags an app. */
  onScrollEnabled?: (enabled: boolean) => void;
}
