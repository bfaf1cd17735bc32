import { Component, type ReactNode } from 'react';
import { logError } from '#/core/log';

interface Props {
  onFail: () => void;
  children: ReactNode;
}

/** A dialog that breaks closes as if the user had left it; the page below it stays, with all that he has typed. */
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
