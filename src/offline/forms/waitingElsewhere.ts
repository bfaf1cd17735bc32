import { storage } from '#/core/session';

/** Names of projects by the folders of their queues. */
type Projects = Record<string, string>;

const key = () => `selfSendingForms_${storage.getUserId()}_${storage.loadLastTenant()}`;
const read = () => storage.getItem<Projects>(key()) ?? {};

/** The projects in which the user has forms that go out by themselves, wherever he stands when the network comes back. */
export const waitingElsewhere = {
  all: (): [folder: string, project: string][] => Object.entries(read()),
  add: (folder: string, project: string): void => storage.setItem(key(), { ...read(), [folder]: project }),
  drop: (folder: string): void => {
    const { [folder]: _gone, ...others } = read();
    storage.setItem(key(), others);
  },
};
