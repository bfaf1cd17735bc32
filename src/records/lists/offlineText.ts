import { t } from '#/core/i18n';

/** Shown in offline mode instead of lists that only the server has completely. */
export const offlineText = (): string => t('离线模式下，请在首页“离线待办”中处理单据，新建的单据存入“待同步单据”');
