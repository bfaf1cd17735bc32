import { t } from '#/core/i18n';
import { publish } from '#/platform/events';
import type { Report } from '../runner';
import { serverRequests } from './serverRequests';
import { TaskItemStates } from './states';
import type { TaskItem } from './TaskItem';
import type { TaskQueue } from './TaskQueue';

/**
 * Informs the user who has started downloads about the result, only once at the end, because the message covers the
 * page in use by then. Downloads that the client starts by itself are not reported.
 */
export const reportDownloads = <Item extends TaskItem>(queue: TaskQueue<Item>): Report => {
  const start = Date.now();
  const { isOwner } = serverRequests();
  return (_ok, end) => {
    if (!end || !isOwner()) return;
    const [first, ...others] = queue.loadTaskItems(TaskItemStates.finished).filter(({ mtime }) => mtime >= start);
    if (!first) return;
    const text = others.length ? '{{name}}等{{count}}项 下载完成' : '{{name}} 下载完成';
    publish('AppEventUpdate', t(text, { name: t(first.taskName), count: others.length + 1 }));
  };
};
