import { choose } from './chooseFiles';
import { type ChosenFile, isVideo } from './mediaFile';

let isWanted = false;

/** A form that was interrupted comes back. The client may have ended because the user was taking a photo for it. */
export const expectLostPhotos = (): void => {
  isWanted = true;
};

/** What he took then is for the first photo field that shows. A video has no place there, and he can choose it again. */
export const claimLostPhotos = async (max: number): Promise<ChosenFile[]> => {
  if (!isWanted) return [];
  isWanted = false;
  return (await choose('lost', { max })).filter(({ name }) => !isVideo(name));
};
