import type { ReactNode } from 'react';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';

/** What every page gets that the server's menu puts together. */
export interface LayoutPageProps {
  navigation: Navigator;
  route?: {
    params?: {
      menuId?: Id;
      title?: string;
      /** Whose menu it is, where that is not the organisation in which the user stands. */
      organisation?: Id;
      loadRightBar?: () => ReactNode;
    };
  };
  /** Given by a page that shows this one in a place of its own. */
  menuId?: Id;
}
