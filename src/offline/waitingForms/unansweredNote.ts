import { t } from '#/core/i18n';
import type { FormTask } from '../projectQueues';

/** Shown before a form is discarded that the server may already have. Only the form on this device is removed. */
export const unansweredWarning = () => t('上次提交没有收到答复，服务器可能已有该单据，联网后请核对。');

export const unansweredNote = (forms: readonly FormTask[]): string =>
  forms.some(({ body, isUnanswered }) => body && isUnanswered) ? unansweredWarning() : '';
