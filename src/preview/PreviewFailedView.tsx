import { serverMessage } from '#/transport/request';
import { FailedView } from '#/widgets/lists/FailedView';
import { PreviewFailure } from './load/loadedFile';

interface Props {
  /** What `loadError` was given. */
  error: unknown;
  onRetry: () => void;
}

/** Stands in place of a viewer that has nothing to show, and says why as far as anybody knows. */
export const PreviewFailedView = ({ error, onRetry }: Props) => (
  <FailedView
    error={error}
    reason={error instanceof PreviewFailure ? error.message : serverMessage(error, '')}
    onRetry={onRetry}
  />
);
