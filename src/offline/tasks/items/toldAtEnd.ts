import { publish } from '#/platform/events';
import type { TaskItem } from '../TaskItem';

/** What begins within this time belongs to the same run. */
const PAUSE = 1000;

let names: string[] = [];
let running = 0;
let timer: ReturnType<typeof setTimeout> | undefined;

const tell = (): void => {
  const [first, ...others] = names;
  names = [];
  publish('AppEventUpdate', others.length ? `${first}等${others.length + 1}项 下载完成` : `${first} 下载完成`);
};

/** A run of many downloads is told once, at its end: the notice lies over the page that the user works on. */
export const toldAtEnd =
  <Task extends TaskItem>(download: (task: Task, owner: string) => Promise<void>) =>
  async (task: Task, owner: string): Promise<void> => {
    clearTimeout(timer);
    running += 1;
    try {
      await download(task, owner);
      names.push(task.taskName);
    } finally {
      running -= 1;
      if (!running && names.length) timer = setTimeout(tell, PAUSE);
    }
  };
