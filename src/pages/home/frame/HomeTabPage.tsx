/*
 * Connects the menu of a home page with its display: useHomeMenu supplies the tabs, HomeTabs draws
 * them, and kind holds what differs between the home pages. Beside that it starts the work due on
 * opening, such as the offer of an unfinished form. These effects run even while only the loading
 * view is shown.
 */
import { useEffect } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { prepareProject } from '#/rights/prepareProject';
import type { MenuNavigation } from '#/shell/menu';
import { checkVersion } from '#/shell/update';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { useIsDrawn } from '#/widgets/useIsDrawn';
import { HomeTabs } from './HomeTabs';
import type { HomeKind } from './kinds';
import { isJustLoaded, useHomeMenu } from './useHomeMenu';

export interface HomeProps {
  navigation: MenuNavigation;
  route?: { params?: { activeIndex?: number; menuId?: Id } };
}

/** The older home page, with the entries of a portal's menu as tabs. */
export function HomeTabPage({ kind, navigation, route }: HomeProps & { kind: HomeKind }) {
  const { menuId = 'root', activeIndex } = route?.params ?? {};
  const { organisation, tabs, version, menuUpdate, isWaiting, refreshIfStale } = useHomeMenu(kind, menuId);
  const isDrawn = useIsDrawn();

  useEffect(() => {
    kind.onOpen(navigation);
    // Data at most 30 seconds old skip both the form and the version check. The call of onOpen
    // stands before this, because it stores the navigation that other code uses and must happen
    // either way.
    if (isJustLoaded()) return;
    import('#/records/form/offerInterruptedForm')
      .then(({ offerInterruptedForm }) => offerInterruptedForm(navigation))
      .catch((error: unknown) => logError('the unfinished form', error));
    void checkVersion('auto');
  }, [kind, navigation]);

  useEffect(() => {
    // Send unsent records, whichever tab is shown.
    if (isDrawn) void prepareProject();
  }, [isDrawn]);

  // Only the first tab can reload the menu, and only if more than ten minutes have passed since
  // mounting or the last such reload.
  const onChoose = (index: number) => {
    if (index === 0) refreshIfStale();
    kind.reportTab(tabs[index]?.entry);
  };

  if (isWaiting) return <LoadingView />;
  return <HomeTabs {...{ organisation, tabs, version, menuUpdate, navigation, onChoose }} firstIndex={activeIndex} />;
}
