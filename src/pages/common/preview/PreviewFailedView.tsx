import { RequestError, serverMessage } from '#/services/request';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { PreviewFailure } from './load/loadedFile';

interface Props {
  /** What `loadError` was given. */
  error: unknown;
  onRetry: () => void;
}

/** Stands in place of a viewer that has nothing to show, and says why as far as anybody knows. */
export function PreviewFailedView({ error, onRetry }: Props) {
  const status = error instanceof RequestError ? error.response?.status : undefined;
  const reason = error instanceof PreviewFailure ? error.message : status !== 403 && serverMessage(error, '');
  if (!reason) return <FailedView error={error} onRetry={onRetry} />;
  return <NoDataView type={NoDataView.TYPE_REQUEST_ERROR} text={reason} onPress={onRetry} />;
}
