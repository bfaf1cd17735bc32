import { useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { findViewByKey } from '#/core/lookup';
import type { MaybeNavigator } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { tellFailure } from '#/transport/tellFailure';
import { WayBack } from '#/widgets/header/WayBack';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { ChosenFilters } from '#/widgets/tabs/ChosenFilters';
import { TabBar } from '#/widgets/tabs/TabBar';
import { PlacedView } from '../mainPage/PlacedView';
import type { MenuEntry, MenuNavigation } from '../records';
import { useMenuOrganisation } from '../useItemEntry';
import { contentOf, type LayoutTab } from './layoutTabs';

interface Props<Tab extends LayoutTab> {
  tabs: Tab[];
  navigation: MaybeNavigator;
  /** Open at first. */
  start?: number;
  /** Whose data the badges of the tabs count. */
  moduleKey?: string;
  onChange?: (tab: Tab) => void;
  /** What the view of a tab gets beside what all get. */
  propsOf?: (tab: Tab) => object;
}

const narrow = 375;

/** More than the window has room for makes the bar scroll. */
const scrolls = (tabs: readonly LayoutTab[], width: number): boolean => {
  const characters = tabs.map(({ name }) => name).join('').length;
  return 22 * tabs.length + 15 * characters + 40 > width || (width < narrow && characters > 12);
};

const loadRights = async ({ moduleCode }: LayoutTab, organisation: Id): Promise<void> => {
  const module = AuthorityUtil.getModuleInfoByCode(moduleCode, organisation);
  if (!module?.code || module.loaded) return;
  try {
    await AuthorityUtil.getModuleAuthTargets(organisation, module.code);
  } catch (error) {
    logError('rights of a tab', error);
    tellFailure(t('加载权限失败，请稍后重试'));
  }
};

/** Entries of a menu as tabs, each with the view that it names. A tab is drawn afresh whenever it is chosen. */
export function LayoutTabs<Tab extends LayoutTab>({ tabs, navigation, start = 0, ...rest }: Props<Tab>) {
  const { moduleKey, onChange, propsOf } = rest;
  const { width } = useWindowDimensions();
  const organisation = useMenuOrganisation();
  const [{ tab, visit, isWaiting }, setActive] = useState({ tab: tabs[start] ?? tabs[0], visit: 0, isWaiting: false });
  const asked = useRef<Id>(undefined);

  const open = async (next: Tab) => {
    asked.current = next.id;
    // What the former tab showed must not stand under this one's name.
    setActive((before) => ({ ...before, tab: next, isWaiting: true }));
    await loadRights(next, organisation);
    // The user may have gone on to another tab meanwhile.
    if (asked.current !== next.id) return;
    setActive((before) => ({ tab: next, visit: before.visit + 1, isWaiting: false }));
    onChange?.(next);
  };

  const Content = tab && contentOf(tab);
  const Bar = tab?.barView ? findViewByKey(tab.barView) : undefined;
  const given = { menuId: tab?.id, navigation, tabItem: tab, ...(tab && propsOf?.(tab)) };
  const isWide = scrolls(tabs, width);
  return (
    <>
      <TabBar
        tabs={tabs}
        activeIndex={tabs[start] ? start : 0}
        getTabText={({ name, title }) => name || title || ''}
        indicator="normal"
        indicatorStyle={[styles.mark, { backgroundColor: AppTheme.primaryColor }]}
        moduleKey={moduleKey}
        scrollable={isWide}
        barItemStyle={isWide && styles.scrolled}
        onTabChange={(next) => void open(next)}
      />
      {tab && <ChosenFilters tab={tab} onChange={() => void open(tab)} />}
      <WayBack value={false}>
        {isWaiting && <LoadingView />}
        {tab && !isWaiting && (
          <PlacedView
            key={`${tab.id}_${visit}`}
            entry={tab as MenuEntry}
            navigation={navigation as MenuNavigation}
            view={Content}
            extra={{ ...given, style: styles.content }}
          />
        )}
        {Bar && !isWaiting && <Bar key={String(tab?.id)} {...given} />}
      </WayBack>
    </>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1, backgroundColor: color.page },
  mark: { width: 24, height: 2, alignSelf: 'center' },
  scrolled: { paddingHorizontal: 10 },
});
