import { t } from '#/core/i18n';
import type { FormTask } from '../projectQueues';

/** Said before forms are given up of which nobody knows whether the server has them: only what lies here goes. */
export const unheardNote = (forms: readonly FormTask[]): string =>
  forms.some(({ body, isUnanswered }) => body && isUnanswered)
    ? t('上次提交没有收到答复，服务器可能已有该单据，联网后请核对。')
    : '';
