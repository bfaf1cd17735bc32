import { useEffect, useState } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { WebPageSource } from '#/platform/window/WebPage';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { MenuNavigation } from '#/shell/menu';
import { BrokenView } from '#/transport/network/BrokenView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { findSource } from './findSource';
import H5View, { type ModuleLook, type WebViewHandle } from './H5View';
import type { LeavingNavigation } from './header/useLeaving';

interface Props {
  navigation: MenuNavigation & LeavingNavigation;
  route?: { params?: { menuId?: Id } };
  menuId?: Id;
  /** Stand in where the menu entry and its module name none. */
  moduleCode?: string;
  businessCode?: string;
  onRef?: (view: WebViewHandle) => void;
}

/** The web module of a menu entry, as a part of a home page. */
export default function ThirdView({ navigation, route, onRef, ...given }: Props) {
  const menuId = given.menuId ?? route?.params?.menuId;
  const moduleCode = (menuId && AuthorityUtil.getMenuInfoById(menuId).moduleCode) || given.moduleCode;
  const { businessCode } = given;
  const look = AuthorityUtil.getModuleInfoByCode(moduleCode)?.extData as ModuleLook | undefined;
  const [source, setSource] = useState<WebPageSource | null>();
  const [attempt, setAttempt] = useState(1);
  const [failedAttempt, setFailedAttempt] = useState(0);

  useEffect(() => {
    let isOpen = true;
    findSource({ moduleCode, businessCode }).then(
      (found) => isOpen && setSource(found),
      (error: unknown) => {
        logError('ThirdView', error);
        if (isOpen) setFailedAttempt(attempt);
      },
    );
    return () => {
      isOpen = false;
    };
  }, [moduleCode, businessCode, attempt]);

  if (failedAttempt === attempt) {
    return <BrokenView onRetry={() => setAttempt(attempt + 1)} />;
  }
  if (source === undefined) return <LoadingView />;
  return <H5View {...{ navigation, source, onRef }} extData={look} />;
}
