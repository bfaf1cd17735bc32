/*
 * Puts a counter on a tab of the home page. The menu entry leads to a module, the module to its
 * badge keys, and sumBadges adds the counters under those keys, again at each BADGES_CHANGED
 * event. A tab without a counting module draws nothing.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { on } from '#/platform/events';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { BADGES_CHANGED, type BadgeMap, readBadges } from '#/rights/badges';
import { MultipleBadgeDataView } from '#/rights/badges/badgeLoaders';
import type { MenuEntry } from '#/shell/menu';
import { Badge } from '#/widgets/Badge';
import { sumBadges } from './sumBadges';

/** The first module with a counter among the tab's menu entries. */
const countingModule = ({ id }: MenuEntry): string | undefined => {
  const project = storage.loadProject();
  const { children = [] } = AuthorityUtil.getMenuInfoById(id ?? '', project);
  // An empty list of keys has length 0 and is passed over like a missing one.
  return children
    .map((child) => AuthorityUtil.getMenuInfoById(child, project).moduleCode)
    .find((code) => AuthorityUtil.getModuleInfoByCode(code)?.extData?.badgeKeys?.length);
};

/**
 * Asks getAppModulesInfo only if the known module has no code. A single badgeKey wins over
 * badgeKeys; with neither, the key comes from the module code, so "abc" gives "BK_abc".
 */
const badgeKeysOf = async (moduleCode: string): Promise<string[]> => {
  const known = AuthorityUtil.getModuleInfoByCode(moduleCode);
  const module = known?.code ? known : await AuthorityUtil.getAppModulesInfo(moduleCode);
  const { badgeKey, badgeKeys } = module?.extData ?? {};
  return badgeKey ? [badgeKey] : (badgeKeys ?? [`BK_${moduleCode}`]);
};

/** The number of open items behind a tab. */
export function TabBadgeView({ menuItem }: { menuItem: MenuEntry }) {
  // Determined once per mount, so a later change of menuItem has no effect. HomeTabs mounts the
  // view anew when the active tab changes.
  const [moduleCode] = useState(() => countingModule(menuItem));
  const [count, setCount] = useState(0);
  useEffect(() => {
    if (!moduleCode) return;
    let end: (() => void) | undefined;
    let isOpen = true;
    badgeKeysOf(moduleCode).then(
      (keys) => {
        // The keys may arrive after unmounting. Subscribing then would leave a listener that
        // nothing ends.
        if (!isOpen) return;
        const show = (badges: BadgeMap) => setCount(sumBadges(badges, keys));
        // The event reports only later changes, so the present counters are shown first.
        show(readBadges());
        end = on(BADGES_CHANGED, show);
      },
      (error: unknown) => logError('badgeKeysOf', error),
    );
    return () => {
      isOpen = false;
      end?.();
    };
  }, [moduleCode]);
  if (!moduleCode) return null;
  return (
    <View style={[styles.corner, count > 99 && styles.wide]}>
      <Badge count={count} />
      <MultipleBadgeDataView moduleCode={moduleCode} />
    </View>
  );
}

const styles = StyleSheet.create({
  corner: { position: 'absolute', top: 2, left: '50%', marginLeft: 6, pointerEvents: 'none' },
  wide: { marginLeft: 16 },
});
