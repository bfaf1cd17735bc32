import { t } from '#/core/i18n';
import { Unavailable } from '../../unavailable';
import { SharedSlot } from '../sharedSlot';
import type { Size } from './markPlace';

export interface CompositorJob {
  photo: Size & { uri: string };
  mark: string;
  place: Size & { x: number; y: number };
  done(uri: string): void;
  fail(error: unknown): void;
}

/** The mounted `PhotoCompositor`s. The newest takes the jobs: a page for drawing on photos opens above the camera. */
export const compositorSlot = new SharedSlot<(job: CompositorJob) => void>();

/** Draws one picture over another at full size. Phones have no function for this, so a hidden view renders them. */
export const drawOver = (photo: CompositorJob['photo'], mark: string, place: CompositorJob['place']): Promise<string> =>
  new Promise((done, fail) => {
    if (compositorSlot.newest) compositorSlot.newest({ photo, mark, place, done, fail });
    else fail(new Unavailable(t('图片处理失败')));
  });
