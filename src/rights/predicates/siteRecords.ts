import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { BrowseAll, isHasModifyAll, ModifyAll } from '../actionRights';
import { isMe } from '../persons';

/** Open to everybody as long as the project says nothing about it. */
export const isProjectImageProgressEdit = (): boolean =>
  isHasModifyAll(storage.loadAuthorityWithDefault('Tellan_Statistics_Image_Progress', [BrowseAll, ModifyAll]));

/** A log that was assigned as a task is written by the person it was assigned to, whatever his rights. */
export const isCreateTaskConstructLog = (memberId?: Id | null): boolean => isMe(memberId);
