import type { Id } from '#/core/ids';
import type { MenuItem } from '#/core/records';
import type { Navigator } from '#/core/session';
import type { BarNavigation } from '#/widgets/header/BarItems';

/** A menu entry. Members that the stored menu lacks are missing here, too. */
export type MenuEntry = Partial<MenuItem>;

/** An entry with its children as objects, as the sections of a home page get it. */
export type MenuGroup = Omit<MenuEntry, 'children'> & { children: MenuEntry[] };

/** The part of the page's navigator that the pages and views of a menu use. */
export type MenuNavigation = Navigator & BarNavigation;

/** The props of every view that a menu can place by its name. */
export interface MenuViewProps {
  navigation: MenuNavigation;
  menuId?: Id;
  menuItem?: MenuEntry | null;
  moduleCode?: string;
}

/** A button, text or badge in the header of a home page. */
export interface BarViewProps extends MenuViewProps {
  /** The entry's `options`. Only set on the left side. */
  options?: object | null;
}

/** A band above the sections. */
export interface HeaderViewProps extends MenuViewProps {
  /** The negative height of the page's header, behind which the band extends. */
  marginTop: number;
  /** The width of the window. */
  width: number;
  /** Loads the rights and the menus again. */
  callback?: () => void;
}

export interface SectionViewProps extends Omit<MenuViewProps, 'menuItem'> {
  menuItem?: MenuGroup;
  /** Stops the page from scrolling, for example while the user drags an app. */
  onScrollEnabled?: (enabled: boolean) => void;
}
