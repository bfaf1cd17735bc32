import { useCallback, useEffect, useRef, useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { on } from '#/platform/events';
import { menuBadgeKey } from '#/rights/badges/cachedBadges';
import { useBadge } from '#/rights/badges/useBadge';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import type { SectionViewProps } from '#/shell/menu';
import { worksOffline } from '#/transport/network/connection';
import { SummaryCard } from './SummaryCard';
import { countTasks, openTasks } from './waitingTasks';

/** How many tasks wait for the user, kept up to date while the card is shown; nothing while nobody knows. */
const useTaskCount = (): number | undefined => {
  const [count, setCount] = useState<number>();
  const latest = useRef(0);
  const load = useCallback(async () => {
    latest.current += 1;
    const mine = latest.current;
    const answer = await countTasks();
    if (answer !== undefined && mine === latest.current) setCount(answer);
  }, []);
  useEffect(() => {
    const end = on('TASK_APPROVAL_LIST_MAIN', load);
    return () => {
      end();
      latest.current += 1;
    };
  }, [load]);
  const isCounted = useRef(false);
  useEachVisit(() => {
    // Where the list is a web page, nothing else tells what the user has done there.
    if (!isCounted.current || EditionConfig.isStandardTask()) void load();
    isCounted.current = true;
  });
  return count;
};

/** What waits for the user in the project. */
export function SectionTaskApprovalView({ menuItem, navigation, title: given }: SectionViewProps & { title?: string }) {
  const tasks = useTaskCount();
  const { count } = useBadge(menuBadgeKey(menuItem));
  if (!menuItem) return null;
  const ownTitle = EditionConfig.showToDoList?.() ? t('我的待办') : menuItem.name || given || t('审批待办');
  const title = worksOffline() ? t('离线待办') : ownTitle;
  const known = tasks === undefined ? count || undefined : tasks + count;
  return <SummaryCard title={title} count={known} onPress={() => openTasks(navigation, menuItem, title)} />;
}
