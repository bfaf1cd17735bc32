import { FailedView } from '#/widgets/lists/FailedView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { isDeleted, serverMessage } from '../RequestError';

/** Stands in place of what a page needs until that is there, and says why it does not come. What is gone is not asked for again. */
export const PendingView = ({ error, onRetry }: { error: unknown; onRetry?: () => void }) =>
  error ? (
    <FailedView error={error} reason={serverMessage(error, '')} onRetry={isDeleted(error) ? undefined : onRetry} />
  ) : (
    <LoadingView />
  );
