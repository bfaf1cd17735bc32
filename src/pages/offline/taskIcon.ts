import { storage } from '#/core/session';
import type { TodoTask } from '#/offline/projectQueues';
import { loadIcon } from '#/widgets/icons/icons';

/** The icon of an item or, if it has none, of its module. */
export const taskIcon = ({ icon, moduleCode = '' }: Pick<TodoTask, 'icon' | 'moduleCode'>): string =>
  [icon, storage.moduleIcon?.[moduleCode]].find((name) => loadIcon(name)) ?? 'icon_setting_offline_list';
