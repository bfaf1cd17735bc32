import { t } from '#/core/i18n';
import { saveToAlbum } from '#/platform/media/album';
import { Unavailable } from '../unavailable';

interface Start {
  activity?: string | null;
  extra?: Record<string, unknown>;
}

/** Saves the file instead of opening it in a tab, where it could read the data that the client stores. */
export const openFile = (path: string, _mimeType: string, name?: string): Promise<void> => saveToAlbum(path, { name });

const unavailable = () => new Unavailable(t('功能开发中'));

export const openApp = async (_target: string, _start?: Start): Promise<boolean> => {
  throw unavailable();
};

export const canOpenApp = async (_target: string): Promise<boolean> => {
  throw unavailable();
};
