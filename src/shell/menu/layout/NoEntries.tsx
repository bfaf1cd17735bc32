import { t } from '#/core/i18n';
import { worksOffline } from '#/transport/network/connection';
import { NoDataView } from '#/widgets/NoDataView';

/** Shown on the page of a menu entry that has no entries of its own. Offline, those that need the network are missing. */
export const NoEntries = () => (
  <NoDataView text={worksOffline() ? t('当前处于离线模式，功能暂时无法使用') : undefined} />
);
