import { useState } from 'react';
import { FailedView } from '#/widgets/lists/FailedView';
import { noNetworkError } from '../deadLine';
import { isConnected } from './connectivity';

/**
 * Shown in place of content that failed to load for an unknown reason. If there was no network, it retries by itself.
 */
export function BrokenView({ onRetry }: { onRetry: () => void }) {
  const [error] = useState(() => (isConnected() ? undefined : noNetworkError()));
  return <FailedView error={error} onRetry={onRetry} />;
}
