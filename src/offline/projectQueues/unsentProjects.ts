import { storage } from '#/core/session';
import { userFolder } from '../dataFolders';

/** Names of projects by the folders of their queues. */
type Projects = Record<string, string>;

/** The key has an old name. At first, it covered only forms that are sent automatically. */
const keyOfUser = () => `selfSendingForms_${storage.getUserId()}_`;
const keyOfTenant = () => keyOfUser() + storage.getTenantId();
const read = (key: string) => storage.getItem<Projects>(key) ?? {};

/** The projects of the current tenant in which the user has unsent forms. */
export const unsentProjects = (): [folder: string, project: string][] => Object.entries(read(keyOfTenant()));

/** The folders of such projects in all tenants of the user. */
export const unsentFolders = (): string[] =>
  Object.keys(storage.storageData)
    .filter((key) => key.startsWith(keyOfUser()))
    .flatMap((key) => Object.keys(read(key)));

/** Notes whether a project has unsent forms, even if the user has gone to another project or tenant. */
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
