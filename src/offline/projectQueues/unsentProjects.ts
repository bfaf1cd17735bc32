import { storage } from '#/core/session';
import { userFolder } from '../fileStore';

/** Names of projects by the folders of their queues. */
type Projects = Record<string, string>;

/** The key is older than what it stands for: at first only some of the forms counted. */
const keyOfUser = () => `selfSendingForms_${storage.getUserId()}_`;
const keyOfTenant = () => keyOfUser() + storage.getTenantId();
const read = (key: string) => storage.getItem<Projects>(key) ?? {};

/** The projects of the present tenant in which the user has forms that the server does not have yet. */
export const unsentProjects = (): [folder: string, project: string][] => Object.entries(read(keyOfTenant()));

/** The folders of those of all his tenants. */
export const unsentFolders = (): string[] =>
  Object.keys(storage.storageData)
    .filter((key) => key.startsWith(keyOfUser()))
    .flatMap((key) => Object.keys(read(key)));

/** Notes whether a project has such forms, also when its user has gone on to another one, or to another tenant. */
export const unsentNoter = (folder: string) => {
  const key = keyOfTenant();
  const nameHere = () => (folder === userFolder() ? storage.loadCurrentProjectName() : undefined);
  let project = nameHere();
  return (hasUnsent: boolean): void => {
    const { [folder]: known, ...others } = read(key);
    project = nameHere() ?? project;
    const name = project ?? known ?? '';
    if (known === (hasUnsent ? name : undefined)) return;
    storage.setItem(key, hasUnsent ? { ...others, [folder]: name } : others);
  };
};
