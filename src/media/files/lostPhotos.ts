import { choose } from './chooseFiles';
import type { ChosenFile } from './mediaFile';

let isWanted = false;

/** A form that was interrupted comes back. The client may have ended because the user was taking a photo for it. */
export const expectLostPhotos = (): void => {
  isWanted = true;
};

/** What he took then is for the first photo field that shows. */
export const claimLostPhotos = async (max: number): Promise<ChosenFile[]> => {
  if (!isWanted) return [];
  isWanted = false;
  return choose('lost', { max });
};
