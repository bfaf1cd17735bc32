import { t } from '#/core/i18n';
import { Unavailable } from '../../unavailable';
import { SharedPlace } from '../sharedPlace';
import type { Size } from './markPlace';

export interface DeskJob {
  photo: Size & { uri: string };
  mark: string;
  place: Size & { x: number; y: number };
  done(uri: string): void;
  fail(error: unknown): void;
}

/** Where the `PhotoCompositor`s on show take their work: a camera's stays below that of the page that draws on photos. */
export const desk = new SharedPlace<(job: DeskJob) => void>();

/** Lays one picture over another at its full size. Phones have no function for this, so a view is drawn unseen. */
export const layOver = (photo: DeskJob['photo'], mark: string, place: DeskJob['place']): Promise<string> =>
  new Promise((done, fail) => {
    if (desk.newest) desk.newest({ photo, mark, place, done, fail });
    else fail(new Unavailable(t('图片处理失败')));
  });
