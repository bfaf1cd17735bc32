import { serverMessage } from '#/transport/request';
import { FailedView } from '#/widgets/lists/FailedView';
import { PreviewFailure } from './load/loadedFile';

interface Props {
  /** The error that `loadError` received. */
  error: unknown;
  onRetry: () => void;
}

/** Shown instead of a viewer that could not load its file, with the reason if it is known. */
export const PreviewFailedView = ({ error, onRetry }: Props) => (
  <FailedView
    error={error}
    reason={error instanceof PreviewFailure ? error.message : serverMessage(error, '')}
    onRetry={onRetry}
  />
);
