import { type ReactNode, useEffect, useState } from 'react';
import type { ListTab } from '#/core/constants';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { findPageByKey } from '#/core/lookup';
import type { LazyComponent } from '#/core/registry';
import type { Navigator } from '#/core/session';
import { ModulePage } from '#/records';
import type { BillTypeCode } from '#/services/bills';
import type { FilterInfo } from '#/widgets/filter/FilterPaneView';
import { type BillFeature, createBill } from '..';
import { BillStateTabs } from '../list';
import { fileTabs } from './fileTabs';
import { SearchButton } from './headerButtons';

/** How a feature shows one type of its bills. */
export interface BillModule {
  type: BillTypeCode;
  /** Title of the tab with the bills. */
  tab: string;
  /** The lists in that tab. */
  tabs: readonly ListTab[];
  filterInfo: () => FilterInfo;
  /** The user can continue with the next bill at once. */
  hasCreateNext?: boolean;
}

interface Props {
  feature: BillFeature;
  module: BillModule;
  navigation: Navigator;
  /** Renders the checked items. */
  renderItems: () => ReactNode;
}

/** Loads the pages that the user can open from here, because the network on site may fail before that. */
const fetchNextPages = ({ pages }: BillFeature) => {
  for (const name of [pages.detail, pages.create, pages.followUp]) {
    const page: Partial<LazyComponent> | undefined = findPageByKey(name);
    page?.preload?.().catch((error: unknown) => logError(name, error));
  }
};

/** The page of a tile on the home page: the bills of one type, and the items that are checked for them. */
export function BillModulePage({ feature, module, navigation, renderItems }: Props) {
  const { type, tab, tabs, hasCreateNext } = module;
  const [filterInfo] = useState(module.filterInfo);
  const { list = '', items = '' } = feature.types[type] ?? {};
  useEffect(() => {
    // Let the list load first.
    const timer = setTimeout(() => fetchNextPages(feature), 1000);
    return () => clearTimeout(timer);
  }, [feature]);
  return (
    <ModulePage
      navigation={navigation}
      tabs={[
        {
          title: t(tab),
          header: t(list),
          icon: 'icon_tab_quality_list',
          renderRight: () => <SearchButton {...{ feature, navigation }} />,
          renderContent: () => <BillStateTabs {...{ feature, tabs, filterInfo }} inspectionType={type} />,
        },
        ...fileTabs(feature, type, navigation),
        { title: t(items), icon: 'icon_tab_check_point', renderContent: renderItems },
      ]}
      onCreate={
        feature.rights.create(type) ? () => createBill(feature, navigation, type, { hasCreateNext }) : undefined
      }
    />
  );
}
