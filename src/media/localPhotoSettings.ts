import { EditionConfig } from '#/core/edition';
import { logError } from '#/core/log';
import { saveToAlbum } from '#/platform/media/album';
import * as dictionaries from '#/services/dictionaries';

/** Whether photos also go to the device's album; an empty record when the settings cannot be read. */
export const loadConfig = async (): ReturnType<typeof EditionConfig.localAppPhotoConfigDictConfig> => {
  try {
    return (await EditionConfig.localAppPhotoConfigDictConfig(dictionaries)) ?? {};
  } catch (error) {
    logError('local photo settings', error);
    return {};
  }
};

/** Saves a photo into the device's album if the settings ask for it, or say nothing and that is `usual`. */
export const saveToCameraRoll = async (url: string | undefined, usual = false): Promise<void> => {
  const { AutoSave2Local = usual } = await loadConfig();
  if (AutoSave2Local !== true || !url) return;
  await saveToAlbum(url).catch((error) => logError('saving to the album', error));
};
