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
  const [first, ...others] = downloaded.flatMap(({ name, isOwner }) => (isOwner() ? [name] : []));
  downloaded = [];
  if (first === undefined) return;
  publish('AppEventUpdate', others.length ? `${first}等${others.length + 1}项 下载完成` : `${first} 下载完成`);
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
