import { t } from '#/core/i18n';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { useHomeData } from '../data/HomeData';

/** Shown in a tab while there is no organisation, because the list is loading, has failed or is empty. */
export function NoOrganisation() {
  const { organisations, isLoading, error, retry } = useHomeData().organisationList;
  if (organisations) return <NoDataView text={t('您没有数据权限，请联系管理员添加权限！')} />;
  return isLoading ? <LoadingView /> : <FailedView error={error} onRetry={retry} />;
}
