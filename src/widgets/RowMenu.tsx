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

/** Menus made from rows. A choice closes them and is answered with the key of its row; leaving them answers nothing. */
export const RowMenu = {
  /** At the foot of the window. `onLeave` hears that the user left it without a choice. */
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

  /** Beside the view that was pressed. */
  popover: (anchor: View, rows: MenuRow[], onSelect: Select): void =>
    anchor.measureInWindow((x, y, width, height) => popoverAt({ x, y, width, height }, rows, onSelect)),

  /** Beside a place of the window. */
  popoverAt,
};
