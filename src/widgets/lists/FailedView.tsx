import { useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { useReconnects } from '../../platform/useReconnects';
import { NoDataView } from '../NoDataView';

/** The members of an error that lists use, in all forms in which errors reach them. */
interface Failure {
  message?: string;
  response?: { status?: number } | null;
  /** The device has no network. */
  OffNetWork?: boolean;
  /** Errors from the store contain the original error here. */
  error?: unknown;
}

/** The text and icon for a failed load. `reason` replaces the generic text. */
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
  /** The server's message, for the page of a single record. */
  reason?: string;
  onRetry?: () => void;
}

/** Most pages that retry by themselves have started within this time, in milliseconds. */
const PATIENCE = 100;

/** Shown instead of a list or record that could not be loaded. Retries on a tap, and when the network is back. */
export function FailedView({ error, reason, onRetry }: Props) {
  const failure = describeFailure(error, reason);
  const retry = useRef<() => void>(undefined);
  useEffect(() => {
    retry.current = failure.type === NoDataView.TYPE_NETWORK_ERROR ? onRetry : undefined;
  });
  const reconnects = useReconnects();
  const [knownReconnects] = useState(reconnects);
  useEffect(() => {
    if (reconnects === knownReconnects) return;
    const timer = setTimeout(() => retry.current?.(), PATIENCE);
    return () => clearTimeout(timer);
  }, [reconnects, knownReconnects]);
  return <NoDataView {...failure} onPress={onRetry} />;
}
