import { useCallback, useEffect, useRef, useState } from 'react';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { useIsOpen } from '#/platform/useIsOpen';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { WaterMarkManager } from '#/services/photoWatermark';
import { reloadHome } from '#/shell/reloadHome';
import type { HomeKind } from './kinds';
import { isSameMenu, loadTabs, prepareRights } from './loadTabs';

/** The menu is not loaded again if it is younger than this, in milliseconds. */
const FRESH = 30_000;
/** If the rights are older than this, returning to the first tab reloads them, in milliseconds. */
const STALE = 600_000;

/** Whether the data were loaded right before the home page opened, for example after a change of the mode. */
export const isJustLoaded = () => Date.now() - storage.lastUpdataData <= FRESH;

const isKnown = (menuId: Id, organisation: string) =>
  Boolean(AuthorityUtil.getMenuInfoById(menuId, organisation).children);

/** The tabs of a home page: first from the stored menu, then from the server's. */
export const useHomeMenu = (kind: HomeKind, menuId: Id) => {
  // Keep the organisation, since a message above the home page may switch to another project for a while.
  const [organisation] = useState(() => kind.organisation());
  const read = useCallback(() => loadTabs(menuId, organisation, kind.addsOwnPage), [menuId, kind, organisation]);
  const [{ tabs, version }, setMenu] = useState(() => ({ tabs: read(), version: 0 }));
  /** Counts the reloads that didn't change the tabs. The content of their pages may have changed. */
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

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new version of the tabs has other modules
  useEffect(() => prepareRights(menuId, organisation), [menuId, organisation, version]);

  const refreshIfStale = () => {
    if (Date.now() - refreshedAt.current <= STALE) return;
    refreshedAt.current = Date.now();
    reload();
  };

  return { organisation, tabs, version, menuUpdate, isWaiting, refreshIfStale };
};
