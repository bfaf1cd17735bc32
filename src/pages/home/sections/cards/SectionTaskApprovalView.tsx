import { useRef, useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { useReload } from '#/platform/events';
import { menuBadgeKey } from '#/rights/badges/cachedBadges';
import { useBadge } from '#/rights/badges/useBadge';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import type { SectionViewProps } from '#/shell/menu';
import { worksOffline } from '#/transport/network/connection';
import { SummaryCard } from './SummaryCard';
import { countTasks, openTasks } from './waitingTasks';

/** The number of the user's open tasks, updated while the card is shown. Undefined if unknown. */
const useTaskCount = (): number | undefined => {
  const [count, setCount] = useState<number>();
  const latest = useRef(0);
  const load = async () => {
    latest.current += 1;
    const mine = latest.current;
    const answer = await countTasks();
    if (answer !== undefined && mine === latest.current) setCount(answer);
  };
  useReload(['TASK_APPROVAL_LIST_MAIN'], load);
  const isCounted = useRef(false);
  useEachVisit(() => {
    // If the list is a web page, there is no event for its changes, so count again on each return.
    if (!isCounted.current || EditionConfig.isStandardTask()) void load();
    isCounted.current = true;
  });
  return count;
};

/** The number of the user's to-dos in the project. */
export function SectionTaskApprovalView({ menuItem, navigation, title: given }: SectionViewProps & { title?: string }) {
  const tasks = useTaskCount();
  const { count } = useBadge(menuBadgeKey(menuItem));
  if (!menuItem) return null;
  const ownTitle = EditionConfig.showToDoList?.() ? t('我的待办') : menuItem.name || given || t('审批待办');
  const title = worksOffline() ? t('离线待办') : ownTitle;
  const known = tasks === undefined ? count || undefined : tasks + count;
  return <SummaryCard title={title} count={known} onPress={() => openTasks(navigation, menuItem, title)} />;
}
