import { choose } from './chooseFiles';
import { type ChosenFile, isVideo } from './mediaFile';

let isWanted = false;

/**
 * Called when an interrupted form is restored. The system may have ended the client while the user was taking a photo
 * for it.
 */
export const expectLostPhotos = (): void => {
  isWanted = true;
};

/**
 * Returns that photo to the first photo field on the page. Videos are left out: they do not belong there, and the user
 * can choose them again.
 */
export const claimLostPhotos = async (max: number): Promise<ChosenFile[]> => {
  if (!isWanted) return [];
  isWanted = false;
  return (await choose('lost', { max })).filter(({ name }) => !isVideo(name));
};
