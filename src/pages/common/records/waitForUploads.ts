import { t } from '#/core/i18n';
import { Toast } from '#/widgets/Toast';
import type { Form } from '../forms/engine';
import { isToSend, type MediaFile } from '../media/mediaFile';

const isUnderWay = (file: MediaFile) => isToSend(file) && !file.error;

/** Photos go out while the user still fills in the form. Whoever is faster than they are waits, so that none goes twice. */
export const waitForUploads = (form: Form): Promise<void> =>
  new Promise((resolve) => {
    const isDone = () =>
      !['files', 'videos'].some((key) => ((form.find(key)?.value ?? []) as readonly MediaFile[]).some(isUnderWay));
    if (isDone()) return resolve();
    Toast.loading(t('照片上传中，请稍等！'), 0, undefined, true);
    const end = form.subscribe(() => {
      if (!isDone()) return;
      end();
      resolve();
    });
  });
