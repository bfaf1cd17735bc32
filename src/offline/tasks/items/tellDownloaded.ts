import { publish } from '#/platform/events';
import type { TaskItem } from '../TaskItem';

/** What follows within this time belongs to the same run. */
const PAUSE = 2000;

let names: string[] = [];
let timer: ReturnType<typeof setTimeout> | undefined;

const tell = (): void => {
  const [first, ...others] = names;
  names = [];
  publish('AppEventUpdate', others.length ? `${first}等${others.length + 1}项 下载完成` : `${first} 下载完成`);
};

/** A run of many downloads is told once, at its end: the notice lies over the page that the user works on. */
export const tellDownloaded = ({ taskName }: TaskItem): void => {
  names.push(taskName ?? '');
  clearTimeout(timer);
  timer = setTimeout(tell, PAUSE);
};
