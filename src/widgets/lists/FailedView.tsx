import { useEffect, useRef } from 'react';
import { t } from '#/core/i18n';
import { onReconnect } from '../media/useReconnects';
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

/** How a failed load is told to the user; `reason` takes the place of words that say nothing. */
export function describeFailure(error: unknown, reason?: string) {
  const outer: Failure = Object(error);
  const failure: Failure = outer.error ? Object(outer.error) : outer;
  const status = failure.response?.status;
  if (status === 403) return { text: t('您没有浏览权限，请联系管理员进行授权'), type: NoDataView.TYPE_NO_DATA };
  if (status === 404 && failure.message) return { text: failure.message, type: NoDataView.TYPE_NO_DATA };
  if (failure.OffNetWork) return { text: failure.message || t('加载失败'), type: NoDataView.TYPE_NETWORK_ERROR };
  return { text: reason || t('加载失败'), type: NoDataView.TYPE_REQUEST_ERROR };
}

interface Props {
  error: unknown;
  /** What the server says of it, on the page of one record. */
  reason?: string;
  onRetry?: () => void;
}

/** Most pages that load by themselves have begun by then. */
const PATIENCE = 100;

/** Stands in place of a list or a record that could not be loaded. A press tries again, and so does a network that is back. */
export function FailedView({ error, reason, onRetry }: Props) {
  const failure = describeFailure(error, reason);
  const retry = useRef<() => void>(undefined);
  useEffect(() => {
    retry.current = failure.type === NoDataView.TYPE_NETWORK_ERROR ? onRetry : undefined;
  });
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const end = onReconnect(() => {
      clearTimeout(timer);
      timer = setTimeout(() => retry.current?.(), PATIENCE);
    });
    return () => {
      end();
      clearTimeout(timer);
    };
  }, []);
  return <NoDataView {...failure} onPress={onRetry} />;
}
