import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { MentionUser } from '#/services/markups';

export type OnMentioned = (users: readonly MentionUser[]) => void;

/** Whose people a comment can mention. */
export interface MentionPlace {
  modelVersionId: Id;
  /** The present one when absent. */
  projectId?: Id;
}

/** Lets the user pick those whom a comment mentions; going back from there is no answer. */
export const openMentionPicker = (
  navigation: Navigator,
  { modelVersionId, projectId }: MentionPlace,
  onMentioned?: OnMentioned,
): void => storage.pushNext(navigation, 'DocMarkupUserSearchPage', { modelVersionId, projectId, onMentioned });
