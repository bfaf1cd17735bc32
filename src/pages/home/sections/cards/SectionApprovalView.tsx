import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { menuBadgeKey } from '#/rights/badges/cachedBadges';
import { useBadge } from '#/rights/badges/useBadge';
import { getModuleInfoByCode } from '#/rights/modules';
import { eventsIOProject } from '#/services/events';
import type { SectionViewProps } from '#/shell/menu';
import { SummaryCard } from './SummaryCard';

/** Tells the web page to update its count each time the user returns to it. */
export const pageRefresh = { onDidFocusCallbackName: 'onRefreshPageCallback' };

/** The number of open approvals in a web module. */
export function SectionApprovalView({ menuItem, navigation, title: given }: SectionViewProps & { title?: string }) {
  const { count } = useBadge(menuBadgeKey(menuItem));
  if (!menuItem) return null;
  const { name, moduleCode } = menuItem;
  const title = name || given || t('审批待办');
  const open = () => {
    eventsIOProject(menuItem);
    const own = getModuleInfoByCode(moduleCode)?.extData?.params;
    storage.pushNext(navigation, 'ThirdPage', { title, moduleCode, params: { ...pageRefresh, ...Object(own) } });
  };
  return <SummaryCard title={title} count={count} onPress={open} />;
}
