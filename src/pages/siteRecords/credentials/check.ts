import { t } from '#/core/i18n';
import { ownTopic } from '#/platform/events';

export const MATCHED = 'PERSONAL_CERTIFICATE_MATCHED';
export const NOT_MATCHED = 'PERSONAL_CERTIFICATE_NOT_MATCHED';

/** Published when a check was saved, to clear the search fields for the next worker. */
export const CHECK_SAVED = ownTopic('CREDENTIAL_CLEAR_NAME_IDENTIFICATION');

export const finalQuestion = () => ({ title: t('一但提交将无法修改，是否确认提交？'), text: '', confirm: t('确认') });
