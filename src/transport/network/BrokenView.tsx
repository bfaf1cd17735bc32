import { useState } from 'react';
import { FailedView } from '#/widgets/lists/FailedView';
import { noNetwork } from '../silence';
import { isConnected } from './connectivity';

/**
 * Stands in place of a page or a part of one that has not loaded, and nobody knows why. Where there was no network then, it
 * tries again by itself.
 */
export function BrokenView({ onRetry }: { onRetry: () => void }) {
  const [error] = useState(() => (isConnected() ? undefined : noNetwork()));
  return <FailedView error={error} onRetry={onRetry} />;
}
