import { FailedView } from '#/widgets/lists/FailedView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { isDeleted, serverMessage } from '../RequestError';

/** Shown while a page's data are loading, and if they fail, with the reason. Deleted records cannot be retried. */
export const PendingView = ({ error, onRetry }: { error: unknown; onRetry?: () => void }) =>
  error ? (
    <FailedView error={error} reason={serverMessage(error, '')} onRetry={isDeleted(error) ? undefined : onRetry} />
  ) : (
    <LoadingView />
  );
