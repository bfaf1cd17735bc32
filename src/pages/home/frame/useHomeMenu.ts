import { useCallback, useEffect, useRef, useState } from 'react';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { useIsOpen } from '#/platform/useIsOpen';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { WaterMarkManager } from '#/services/photoWatermark';
import { reloadHome } from '#/shell/reloadHome';
import { isSameMenu, loadTabs, prepareRights } from './homeTabs';
import type { HomeKind } from './kinds';

/** What was loaded so recently is not loaded again, in milliseconds. */
const FRESH = 30_000;
/** After this time the return to the first tab loads the rights again, in milliseconds. */
const STALE = 600_000;

/** The home has been opened right after its data came, as after a change of the mode. */
export const isJustLoaded = () => Date.now() - storage.lastUpdataData <= FRESH;

const isKnown = (menuId: Id, organisation: string) =>
  Boolean(AuthorityUtil.getMenuInfoById(menuId, organisation).children);

/** The tabs as the session has stored them, and from then on as the server has them. */
export const useHomeMenu = (kind: HomeKind, menuId: Id) => {
  // A message that opens above the home may lead into another project for a while.
  const [organisation] = useState(() => kind.organisation());
  const read = useCallback(() => loadTabs(menuId, organisation, kind.addsOwnPage), [menuId, kind, organisation]);
  const [{ tabs, version }, setMenu] = useState(() => ({ tabs: read(), version: 0 }));
  /** Counts the loads that left the tabs as they were; their pages may still have changed. */
  const [menuUpdate, setMenuUpdate] = useState(0);
  const [isWaiting, setWaiting] = useState(() => !isKnown(menuId, organisation));
  const shown = useRef(tabs);
  const refreshedAt = useRef(Date.now());
  const isOpen = useIsOpen();

  const update = useCallback(() => {
    const next = read();
    if (isSameMenu(next, shown.current)) {
      setMenuUpdate((count) => count + 1);
      return;
    }
    shown.current = next;
    setMenu((before) => ({ tabs: next, version: before.version + 1 }));
    kind.reportTab(next[0]?.entry);
  }, [read, kind]);

  const reload = useCallback(
    () =>
      reloadHome(organisation, (ok) => {
        if (!isOpen()) return;
        if (ok) update();
        setWaiting(false);
        void WaterMarkManager.updateWatermarkSetting();
      }),
    [update, organisation, isOpen],
  );

  useEffect(() => {
    if (!isJustLoaded() || !isKnown(menuId, organisation)) reload();
  }, [menuId, organisation, reload]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another version of the tabs has other modules
  useEffect(() => prepareRights(menuId, organisation), [menuId, organisation, version]);

  const refreshIfStale = () => {
    if (Date.now() - refreshedAt.current <= STALE) return;
    refreshedAt.current = Date.now();
    reload();
  };

  return { organisation, tabs, version, menuUpdate, isWaiting, refreshIfStale };
};
