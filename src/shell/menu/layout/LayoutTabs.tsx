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
import { showFailure } from '#/transport/showFailure';
import { HasBackButton } from '#/widgets/header/headerContexts';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { ChosenFilters } from '#/widgets/tabs/ChosenFilters';
import { TabBar } from '#/widgets/tabs/TabBar';
import { PlacedView } from '../mainPage/PlacedView';
import type { MenuEntry, MenuNavigation } from '../menuTypes';
import { useMenuOrganisation } from '../useItemEntry';
import { NoEntries } from './NoEntries';
import { contentOf, type LayoutTab } from './tabsOfMenu';

interface Props<Tab extends LayoutTab> {
  tabs: Tab[];
  navigation: MaybeNavigator;
  /** The tab that is open at first. */
  start?: number;
  /** The module whose data the badges of the tabs count. */
  moduleKey?: string;
  onChange?: (tab: Tab) => void;
  /** Additional props for the view of a tab. */
  propsOf?: (tab: Tab) => object;
}

const narrow = 375;

/** If the tabs do not fit into the window, the bar scrolls. */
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
    showFailure(t('加载权限失败，请稍后重试'));
  }
};

/** The entries of a menu as tabs, each with the view that it names. A tab is mounted again whenever it is selected. */
export function LayoutTabs<Tab extends LayoutTab>({ tabs, navigation, start = 0, ...rest }: Props<Tab>) {
  const { moduleKey, onChange, propsOf } = rest;
  const { width } = useWindowDimensions();
  const organisation = useMenuOrganisation();
  const [{ tab, visit, isWaiting }, setActive] = useState({ tab: tabs[start] ?? tabs[0], visit: 0, isWaiting: false });
  const asked = useRef<Id>(undefined);

  const open = async (next: Tab) => {
    asked.current = next.id;
    // Hide the content of the previous tab, because it would appear under the new name.
    setActive((before) => ({ ...before, tab: next, isWaiting: true }));
    await loadRights(next, organisation);
    // The user may have selected another tab in the meantime.
    if (asked.current !== next.id) return;
    setActive((before) => ({ tab: next, visit: before.visit + 1, isWaiting: false }));
    onChange?.(next);
  };

  const Content = tab && contentOf(tab);
  const Bar = tab?.barView ? findViewByKey(tab.barView) : undefined;
  const given = { menuId: tab?.id, navigation, tabItem: tab, ...(tab && propsOf?.(tab)) };
  const isWide = scrolls(tabs, width);
  if (!tabs.length) return <NoEntries />;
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
      <HasBackButton value={false}>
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
      </HasBackButton>
    </>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1, backgroundColor: color.page },
  mark: { width: 24, height: 2, alignSelf: 'center' },
  scrolled: { paddingHorizontal: 10 },
});
