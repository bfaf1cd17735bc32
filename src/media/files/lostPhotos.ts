import { formKey } from '#/platform/storage/interruptedForm';
import { choose } from './chooseFiles';
import { type ChosenFile, isVideo } from './mediaFile';

/** The user and project of the form. */
let owner: string | undefined;

/**
 * Called when an interrupted form is restored. The system may have ended the client while the user was taking a photo
 * for it.
 */
export const expectLostPhotos = (): void => {
  owner = formKey.current();
};

/**
 * Returns that photo to the first photo field on the page. Videos are left out: they do not belong there, and the user
 * can choose them again.
 */
export const claimLostPhotos = async (max: number): Promise<ChosenFile[]> => {
  if (owner !== formKey.current()) return [];
  owner = undefined;
  return (await choose('lost', { max })).filter(({ name }) => !isVideo(name));
};
