import { t } from '#/core/i18n';
import { saveToAlbum } from '#/platform/media/album';
import { Unavailable } from '../unavailable';

interface Start {
  activity?: string | null;
  extra?: Record<string, unknown>;
}

/** Browsers open what they have downloaded. Opened in a tab, the file could read what the client keeps. */
export const openFile = (path: string, _mimeType: string, name?: string): Promise<void> => saveToAlbum(path, { name });

const unavailable = () => new Unavailable(t('功能开发中'));

export const openApp = async (_target: string, _start?: Start): Promise<boolean> => {
  throw unavailable();
};

export const canOpenApp = async (_target: string): Promise<boolean> => {
  throw unavailable();
};
