import { t } from '#/core/i18n';
import { NoDataView } from '../NoDataView';

/** What lists read of a failure, however the page got hold of it. */
interface Failure {
  message?: string;
  response?: { status?: number } | null;
  /** The device has no network. */
  OffNetWork?: boolean;
  /** Kept data holds the failure itself one level deeper. */
  error?: unknown;
}

/** How a failed load is told to the user. */
export function describeFailure(error: unknown) {
  const outer: Failure = Object(error);
  const failure: Failure = outer.error ? Object(outer.error) : outer;
  const status = failure.response?.status;
  if (status === 403) return { text: t('您没有浏览权限，请联系管理员进行授权'), type: NoDataView.TYPE_NO_DATA };
  if (status === 404 && failure.message) return { text: failure.message, type: NoDataView.TYPE_NO_DATA };
  if (failure.OffNetWork) return { text: failure.message || t('加载失败'), type: NoDataView.TYPE_NETWORK_ERROR };
  return { text: t('加载失败'), type: NoDataView.TYPE_REQUEST_ERROR };
}

/** Stands in place of a list that could not be loaded; a press tries again. */
export const FailedView = ({ error, onRetry }: { error: unknown; onRetry?: () => void }) => (
  <NoDataView {...describeFailure(error)} onPress={onRetry} />
);
