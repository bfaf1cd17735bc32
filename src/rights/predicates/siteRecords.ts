import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { BrowseAll, isHasModifyAll, ModifyAll } from '../actionRights';
import { isMe } from '../persons';

/** Allowed for everybody unless the project restricts it. */
export const isProjectImageProgressEdit = (): boolean =>
  isHasModifyAll(storage.loadAuthorityWithDefault('Tellan_Statistics_Image_Progress', [BrowseAll, ModifyAll]));

/** A log that was assigned as a task is written by the assigned person, regardless of rights. */
export const isCreateTaskConstructLog = (memberId?: Id | null): boolean => isMe(memberId);
