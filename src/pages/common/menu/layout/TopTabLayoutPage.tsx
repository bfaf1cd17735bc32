import { useState } from 'react';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { LayoutFrame, type LayoutPageProps } from './LayoutFrame';
import { LayoutTabs } from './LayoutTabs';
import { layoutTabs } from './layoutTabs';

/** A page that the server's menu makes: a tab for each entry below the page's own, drawn by the view that it names. */
export function TopTabLayoutPage({ navigation, route, ...props }: LayoutPageProps) {
  const { menuId, title, loadRightBar } = { ...route?.params, ...props };
  const [{ tabs, moduleKey }] = useState(() => {
    const { config } = AuthorityUtil.getMenuInfoById(menuId ?? '', storage.loadProject());
    const { moduleKey: key = config ? undefined : `__key_moduleKey_${menuId}` } = Object(config);
    return { tabs: layoutTabs(menuId), moduleKey: key as string | undefined };
  });
  return (
    <LayoutFrame navigation={navigation} title={title} right={loadRightBar?.()}>
      <LayoutTabs {...{ tabs, navigation, moduleKey }} />
    </LayoutFrame>
  );
}
