import type { View } from 'react-native';
import { MenuPopover, type Rectangle } from './menus/MenuPopover';
import { type MenuRow, MenuRows } from './menus/MenuRows';
import { closeOverlay, openOverlay } from './overlay';
import { SheetFrame } from './sheets/SheetFrame';
import { SheetTitle } from './sheets/SheetTitle';

export type { MenuRow } from './menus/MenuRows';

type Select = (key: string) => void;

const options = { closeOnResize: true, role: 'menu' } as const;

const popoverAt = (anchor: Rectangle, rows: MenuRow[], onSelect: Select): void => {
  const select = (chosen: string) => {
    closeOverlay(key);
    onSelect(chosen);
  };
  const menu = <MenuPopover {...{ anchor, rows }} onSelect={select} />;
  const key = openOverlay(menu, { ...options, position: 'fill', backdropOpacity: 0.1 });
};

/**
 * Menus made of rows. A choice closes the menu and calls back with the key of the row. Without a choice, there is no
 * callback.
 */
export const RowMenu = {
  /** Shows the menu at the bottom of the window. `onLeave` is called if the user closes it without a choice. */
  sheet: (rows: MenuRow[], onSelect: Select, title?: string, onLeave?: () => void): void => {
    let isChosen = false;
    const close = () => closeOverlay(key);
    const select = (chosen: string) => {
      isChosen = true;
      close();
      onSelect(chosen);
    };
    const menu = (
      <SheetFrame>
        {!!title && <SheetTitle title={title} onClose={close} />}
        <MenuRows rows={rows} onSelect={select} />
      </SheetFrame>
    );
    const key = openOverlay(menu, { ...options, position: 'bottom', onClose: () => isChosen || onLeave?.() });
  },

  /** Shows the menu beside the view that was tapped. */
  popover: (anchor: View, rows: MenuRow[], onSelect: Select): void =>
    anchor.measureInWindow((x, y, width, height) => popoverAt({ x, y, width, height }, rows, onSelect)),

  /** Shows the menu beside a position in the window. */
  popoverAt,
};
