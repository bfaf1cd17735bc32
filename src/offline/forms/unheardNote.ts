import { t } from '#/core/i18n';
import type { FormTask } from '../projectQueues';

/** Said before something is given up of which nobody knows whether the server has it: only what lies here goes. */
export const unheardWarning = () => t('上次提交没有收到答复，服务器可能已有该单据，联网后请核对。');

export const unheardNote = (forms: readonly FormTask[]): string =>
  forms.some(({ body, isUnanswered }) => body && isUnanswered) ? unheardWarning() : '';
