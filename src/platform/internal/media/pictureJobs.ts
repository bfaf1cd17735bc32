import { t } from '#/core/i18n';
import { Unavailable } from '../../unavailable';
import type { Size } from './markPlace';

export interface DeskJob {
  photo: Size & { uri: string };
  mark: string;
  place: Size & { x: number; y: number };
  done(uri: string): void;
  fail(error: unknown): void;
}

/** The `PhotoCompositor` on show. */
export const desk: { show?: (job: DeskJob) => void } = {};

/** Lays one picture over another at its full size. Phones have no function for this, so a view is drawn unseen. */
export const layOver = (photo: DeskJob['photo'], mark: string, place: DeskJob['place']): Promise<string> =>
  new Promise((done, fail) => {
    if (desk.show) desk.show({ photo, mark, place, done, fail });
    else fail(new Unavailable(t('图片处理失败')));
  });
