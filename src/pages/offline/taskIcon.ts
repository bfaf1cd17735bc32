import { storage } from '#/core/session';
import type { TodoTask } from '#/offline/projectQueues';
import { loadIcon } from '#/widgets/icons/icons';

/** The icon of an item, else that of the module for which it is. */
export const taskIcon = ({ icon, moduleCode = '' }: Pick<TodoTask, 'icon' | 'moduleCode'>): string =>
  [icon, storage.moduleIcon?.[moduleCode]].find((name) => loadIcon(name)) ?? 'icon_setting_offline_list';
