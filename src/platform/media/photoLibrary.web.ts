import { t } from '#/core/i18n';
import type { LibraryPhoto } from '../internal/media/libraryPhoto';
import { Unavailable } from '../unavailable';

export type { LibraryPhoto } from '../internal/media/libraryPhoto';

const refuse = async (): Promise<never> => {
  throw new Unavailable(t('浏览器无法读取设备相册'));
};

/** Browsers give pages no access to the user's photos. The user picks files in a dialog instead. */
export const mayReadPhotos = async (): Promise<boolean> => false;
export const loadPhotos = (_offset: number, _limit: number): Promise<LibraryPhoto[]> => refuse();
export const thumbnailAddress = (_id: string): Promise<string> => refuse();
export const photoAddress = (_id: string): Promise<string> => refuse();
export const photoPath = (_id: string): Promise<string> => refuse();
