import type { ReactNode } from 'react';
import type { Id } from '#/core/ids';
import type { Navigator } from '#/core/session';

/** The props of all pages that the server's menu defines. */
export interface LayoutPageProps {
  navigation: Navigator;
  route?: {
    params?: {
      menuId?: Id;
      title?: string;
      /** The organisation of the menu, if it is not the user's current one. */
      organisation?: Id;
      loadRightBar?: () => ReactNode;
    };
  };
  /** Set by a page that shows this one as a part of itself. */
  menuId?: Id;
}
