import { Component, type ReactNode } from 'react';
import { logError } from '#/core/log';
import { BrokenView } from '#/transport/network/BrokenView';

interface Props {
  /** Shows no error message, because there is no room for it. */
  silent?: boolean;
  children: ReactNode;
}

/** If a view from a menu fails, the rest of the page keeps working. */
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
