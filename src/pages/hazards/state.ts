import { t } from '#/core/i18n';
import { stateTag } from '#/core/tokens';

/** Name and colours of a register's state. */
export const stateOf = (committed?: boolean) =>
  committed ? { text: t('已提交'), colours: stateTag.done } : { text: t('待提交'), colours: stateTag.waiting };
