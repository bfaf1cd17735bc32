import { Component, type ReactNode } from 'react';
import { logError } from '#/core/log';
import { BrokenView } from '#/transport/network/BrokenView';

interface Props {
  /** Where the view stands there is no room for an explanation. */
  silent?: boolean;
  children: ReactNode;
}

/** A view that a menu has placed: one that breaks leaves the rest of the page as it is. */
export class ViewBoundary extends Component<Props, { failed: boolean }> {
  state = { failed: false };

  static getDerivedStateFromError = () => ({ failed: true });

  componentDidCatch(error: Error) {
    logError('menu view', error);
  }

  render() {
    const { silent, children } = this.props;
    if (!this.state.failed) return children;
    if (silent) return null;
    return <BrokenView onRetry={() => this.setState({ failed: false })} />;
  }
}
