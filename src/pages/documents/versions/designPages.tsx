/*
 * Holds two pages for design documents, one nested in the other. The carousel page picks a stage
 * from the child entries of its menu and renders the tab page for that stage's id; the tab page
 * turns the entries below that id into version and integration tabs. Both keep the last choice in
 * `storage`, under separate fields, and start from it when they are mounted again.
 */
import { useEffect, useMemo, useState } from 'react';
import { storage } from '#/core/session';
import { eventsIOProject } from '#/services/events';
import { LayoutTabs } from '#/shell/menu/layout/LayoutTabs';
import type { LayoutPageProps } from '#/shell/menu/layout/layoutPage';
import { type LayoutTab, layoutTabs } from '#/shell/menu/layout/tabsOfMenu';
import { useReachesServer } from '#/transport/network/connection';
import { HasBackButton } from '#/widgets/header/headerContexts';
import { Page } from '#/widgets/Page';
import { MenuCarousel } from './MenuCarousel';

type DesignTab = LayoutTab & { path?: string };

/** The supported types of tabs. Integrated models are available only online. */
const kinds = (isOnline: boolean): Record<string, boolean> => ({
  DocVersionView: true,
  DocIntegrationVersionView: isOnline,
});

/**
 * An entry without a `type` is classified by its `path`. Entries of other kinds are dropped, and
 * offline so are the integration tabs: one tab of each kind leaves one.
 */
const designTabs = (menuId: LayoutPageProps['menuId'], isOnline: boolean): DesignTab[] =>
  layoutTabs(menuId).flatMap((tab: DesignTab) => {
    const type = tab.type || tab.path || '';
    return kinds(isOnline)[type] ? { ...tab, type } : [];
  });

const usage = (tab: DesignTab) => eventsIOProject({ ...tab, moduleCode: tab.moduleCode ?? undefined });

/**
 * An id that is no longer among the tabs gives -1, which becomes 0, the first tab.
 */
const indexOf = (tabs: readonly LayoutTab[], id: string | undefined) =>
  Math.max(
    0,
    tabs.findIndex((tab) => String(tab.id) === id),
  );

/** Tabs with the versions and the integrated models of design documents. The last tab is remembered. */
export function DocDesignMainPage({ navigation, route, ...props }: LayoutPageProps) {
  const { menuId, title } = { ...route?.params, ...props };
  const isOnline = useReachesServer();
  const tabs = useMemo(() => designTabs(menuId, isOnline), [menuId, isOnline]);
  const start = useMemo(() => indexOf(tabs, storage.selectedDesignMenuId), [tabs]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: counted once, even if the network comes and goes
  useEffect(() => {
    const first = tabs[start];
    if (first) usage(first);
  }, []);
  const remember = (tab: DesignTab) => {
    storage.selectedDesignMenuId = String(tab.id);
    usage(tab);
  };
  // The key is the number of tabs, so when the connection adds or removes one, the tabs are
  // mounted anew with a matching `start`.
  return (
    <Page navigation={navigation} title={title}>
      <LayoutTabs key={tabs.length} {...{ tabs, navigation, start }} onChange={remember} />
    </Page>
  );
}

/** The stages of a design as pictures to swipe through, with the documents of the stage in front. */
export function DocCarouselMainPage({ navigation, route, ...props }: LayoutPageProps) {
  // Here the route's parameters win over the props; in the tab page above it is the other way
  // round.
  const { menuId } = { ...props, ...route?.params };
  const [stages] = useState(() => layoutTabs(menuId));
  const [index, setIndex] = useState(() => indexOf(stages, storage.selectedCarouselMenuId));
  const stage = stages[index];
  const choose = (next: number) => {
    setIndex(next);
    storage.selectedCarouselMenuId = String(stages[next]?.id ?? '');
  };
  const entries = stages.map(({ id, name, icon }) => ({ id: String(id), name, icon: icon ?? undefined }));
  // Keying the inner page by stage mounts it afresh for each stage, so its tabs start from the
  // remembered one and its first tab is counted again.
  return (
    <Page navigation={navigation} title={stage?.name}>
      <MenuCarousel {...{ entries, index }} onChange={choose} />
      <HasBackButton value={false}>
        {stage && <DocDesignMainPage key={String(stage.id)} navigation={navigation} menuId={stage.id} />}
      </HasBackButton>
    </Page>
  );
}
