/*
 * Finds the module of a menu entry and lets H5View show it. The module code yields both the look
 * and the target, and useSource turns the target into a source or a problem.
 */
import { useMemo } from 'react';
import type { Id } from '#/core/ids';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { MenuNavigation } from '#/shell/menu';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import H5View, { type ModuleLook, type WebViewHandle } from './H5View';
import type { LeavingNavigation } from './header/useBackThroughPage';
import { useSource } from './useSource';

interface Props {
  navigation: MenuNavigation & LeavingNavigation;
  route?: { params?: { menuId?: Id } };
  menuId?: Id;
  /** Used if the menu entry and its module name none. */
  moduleCode?: string;
  businessCode?: string;
  onRef?: (view: WebViewHandle) => void;
}

/** The web module of a menu entry, as a part of a home page. */
export default function ThirdView({ navigation, route, onRef, ...given }: Props) {
  // The property wins over the route parameter.
  const menuId = given.menuId ?? route?.params?.menuId;
  // Without a menu id, or if the entry's code is empty, the given code is used.
  const moduleCode = (menuId && AuthorityUtil.getMenuInfoById(menuId).moduleCode) || given.moduleCode;
  const { businessCode } = given;
  const look = AuthorityUtil.getModuleInfoByCode(moduleCode)?.extData as ModuleLook | undefined;
  // Stays the same object until one of the codes changes, so a mere render does not hand useSource
  // a new target.
  const target = useMemo(() => ({ moduleCode, businessCode }), [moduleCode, businessCode]);
  const { source, problem } = useSource(target);

  if (problem) return problem;
  // Only undefined means loading; null goes on to H5View, which shows its empty view.
  if (source === undefined) return <LoadingView />;
  return <H5View {...{ navigation, source, onRef }} extData={look} />;
}
