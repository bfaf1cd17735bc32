import { EditionConfig } from '#/core/edition';
import { logError } from '#/core/log';
import { saveToAlbum } from '#/platform/media/album';
import * as dictionaries from '#/services/dictionaries';

/** Whether photos are also saved to the device's album. Returns an empty record if the settings cannot be read. */
export const loadConfig = async (): ReturnType<typeof EditionConfig.localAppPhotoConfigDictConfig> => {
  try {
    return (await EditionConfig.localAppPhotoConfigDictConfig(dictionaries)) ?? {};
  } catch (error) {
    logError('local photo settings', error);
    return {};
  }
};

/** Saves a photo to the device's album if the settings say so. `usual` applies if they say nothing. */
export const saveToCameraRoll = async (url: string | undefined, usual = false): Promise<void> => {
  const { AutoSave2Local = usual } = await loadConfig();
  if (AutoSave2Local !== true || !url) return;
  await saveToAlbum(url).catch((error) => logError('saving to the album', error));
};
