import { Component, type ReactNode } from 'react';
import { logError } from '#/core/log';

interface Props {
  onFail: () => void;
  children: ReactNode;
}

/** If a dialog crashes, it closes as if the user had left it. The page below and its input stay unchanged. */
export class OverlayBoundary extends Component<Props, { failed: boolean }> {
  state = { failed: false };

  static getDerivedStateFromError = () => ({ failed: true });

  componentDidCatch(error: Error) {
    logError('overlay', error);
    this.props.onFail();
  }

  render() {
    return this.state.failed ? null : this.props.children;
  }
}
