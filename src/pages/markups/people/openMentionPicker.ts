import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { MentionUser } from '#/services/markups';

export type OnMentioned = (users: readonly MentionUser[]) => void;

/** The document and project whose people can be mentioned. */
export interface MentionPlace {
  modelVersionId: Id;
  /** By default the current project. */
  projectId?: Id;
}

/** Lets the user choose people to mention. `onMentioned` isn't called if the user goes back. */
export const openMentionPicker = (
  navigation: Navigator,
  { modelVersionId, projectId }: MentionPlace,
  onMentioned?: OnMentioned,
): void => storage.pushNext(navigation, 'DocMarkupUserSearchPage', { modelVersionId, projectId, onMentioned });
