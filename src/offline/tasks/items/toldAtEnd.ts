import { t } from '#/core/i18n';
import { publish } from '#/platform/events';
import { serverRequests } from '../serverRequests';
import type { TaskItem } from '../TaskItem';

/** What begins within this time belongs to the same run. */
const PAUSE = 1000;

let downloaded: { name: string; isOwner: () => boolean }[] = [];
let running = 0;
let timer: ReturnType<typeof setTimeout> | undefined;

const tell = (): void => {
  // Who has logged in meanwhile knows nothing of them.
  const names = downloaded.flatMap(({ name, isOwner }) => (isOwner() ? [name] : []));
  downloaded = [];
  const [name] = names;
  if (name === undefined) return;
  const text = names.length > 1 ? '{{name}}等{{count}}项 下载完成' : '{{name}} 下载完成';
  publish('AppEventUpdate', t(text, { name, count: names.length }));
};

/** A run of many downloads is told once, at its end: the notice lies over the page that the user works on. */
export const toldAtEnd =
  <Task extends TaskItem>(download: (task: Task, owner: string) => Promise<void>) =>
  async (task: Task, owner: string): Promise<void> => {
    clearTimeout(timer);
    running += 1;
    const { isOwner } = serverRequests();
    try {
      await download(task, owner);
      downloaded.push({ name: task.taskName, isOwner });
    } finally {
      running -= 1;
      if (!running && downloaded.length) timer = setTimeout(tell, PAUSE);
    }
  };
